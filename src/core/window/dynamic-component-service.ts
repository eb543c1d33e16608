import type { ComponentRef, Type } from '@angular/core';
import { ApplicationRef, createComponent, inject, Injectable } from '@angular/core';

/** Creates components outside any template, for libraries that take a plain element (the popups of map markers). */
@Injectable({ providedIn: 'root' })
export class DynamicComponentService {
  private readonly application = inject(ApplicationRef);
  private components: ComponentRef<unknown>[] = [];

  /** Returns a detached element that holds the component. `setUp` sets the component's inputs. */
  injectComponent<T>(type: Type<T>, setUp?: (component: ComponentRef<T>) => void): HTMLElement {
    const component = createComponent(type, { environmentInjector: this.application.injector });
    setUp?.(component);
    this.application.attachView(component.hostView);
    this.components.push(component);

    const container = document.createElement('div');
    container.append(component.location.nativeElement as HTMLElement);
    return container;
  }

  destroyAll(): void {
    for (const component of this.components) component.destroy();
    this.components = [];
  }

  getComponentCount(): number {
    return this.components.length;
  }
}
