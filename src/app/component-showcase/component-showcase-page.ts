import { NgComponentOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { ThemeService } from '~/core/theme/theme-service';
import { SECTIONS } from './sections';
import { ShowcaseState } from './showcase-state';

/** Shows the whole kit on one page, for developers. */
@Component({
  selector: 'app-component-showcase',
  imports: [NgComponentOutlet],
  templateUrl: './component-showcase-page.html',
  styleUrl: './component-showcase-page.scss',
  providers: [ShowcaseState],
})
export class ComponentShowcasePage {
  protected readonly theme = inject(ThemeService);
  protected readonly sections = SECTIONS;

  protected show(heading: string): void {
    document.getElementById(heading)?.scrollIntoView({ behavior: 'smooth' });
  }

  protected changeLook(): void {
    this.theme.setTheme(this.theme.isDarkMode() ? 'light' : 'dark');
  }
}
