import { NgTemplateOutlet } from '@angular/common';
import type { TemplateRef } from '@angular/core';
import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';

/** A modal whose content is a template of the component that opens it. */
@Component({
  selector: 'vesk-template-modal',
  imports: [NgTemplateOutlet],
  template: '<ng-container [ngTemplateOutlet]="template" />',
})
export class TemplateModal {
  protected readonly template = inject(PageParams).get<TemplateRef<unknown>>('template') ?? null;
}
