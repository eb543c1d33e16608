import { Component } from '@angular/core';

/** The buttons that an opened `vesk-fab` shows. */
@Component({ selector: 'vesk-fab-list', template: '<ng-content />' })
export class FabListComponent {}
