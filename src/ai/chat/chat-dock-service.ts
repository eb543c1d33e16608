import { computed, inject, Injectable, signal } from '@angular/core';
import { WindowService } from '~/core/window/window-service';

const DOCKED = 'chatDockedToSiderail';

/** Remembers on this device whether the chat is docked at the side. */
@Injectable({ providedIn: 'root' })
export class ChatDockService {
  private readonly windowService = inject(WindowService);
  private readonly docked = signal(localStorage.getItem(DOCKED) === 'true');

  readonly isDocked = this.docked.asReadonly();
  readonly canDock = computed(() => this.windowService.isDesktopRes);
  readonly isEffectivelyDocked = computed(() => this.isDocked() && this.canDock());

  dock(): void {
    if (!this.canDock()) return;
    this.docked.set(true);
    localStorage.setItem(DOCKED, 'true');
  }

  undock(): void {
    this.docked.set(false);
    localStorage.setItem(DOCKED, 'false');
  }
}
