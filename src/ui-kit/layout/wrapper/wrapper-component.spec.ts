import { TestBed } from '@angular/core/testing';
import { WindowService } from '~/core/window/window-service';
import { WrapperComponent } from './wrapper-component';

describe('the layer and padding of a page', () => {
  it.each([
    { width: 700, inputs: {}, classes: 'mobile' },
    { width: 800, inputs: { isPrimaryLayer: true }, classes: 'mobile' },
    { width: 884, inputs: {}, classes: 'mobile modal' },
    { width: 885, inputs: { isPrimaryLayer: true }, classes: 'desktop' },
    { width: 1280, inputs: { isMenu: true }, classes: 'desktop menu' },
  ])('$width px with $inputs: $classes', async ({ width, inputs, classes }) => {
    const window = { windowSize: width, isDesktopRes: width > 710 };
    TestBed.configureTestingModule({ providers: [{ provide: WindowService, useValue: window }] });
    const page = TestBed.createComponent(WrapperComponent);
    for (const [name, value] of Object.entries(inputs)) page.componentRef.setInput(name, value);
    await page.whenStable();

    expect([...(page.nativeElement as HTMLElement).classList].sort().join(' ')).toBe(classes);
  });
});
