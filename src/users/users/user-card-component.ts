/*
 * Turns one user into the texts of a card. Everything shown is computed from the `user` input and
 * the viewer's account type, and a click is passed up through `action`.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { isolate } from '~/core/format/isolate';
import { nameOf } from '~/core/format/name-of';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { CustomerMember } from '~/models/customer-member';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { propertyNamesOf } from '../names';
import { isGroupManager, roleLabel } from '../roles/roles';

const NAMES_SHOWN = 3;

/** A user in the list: name, role, and for a group manager the first of their properties. */
@Component({
  selector: 'app-user-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent, TranslatePipe],
  templateUrl: './user-card-component.html',
  styleUrl: './user-card-component.scss',
})
export class UserCardComponent {
  private readonly viewer = inject(Viewer);

  readonly user = input.required<CustomerMember>();
  /**
   * Carries no value: the parent already knows which user it bound to the card.
   */
  readonly action = output();

  protected readonly name = computed(() => nameOf(this.user()));
  /**
   * It is the viewer's account type that hides the role, not that of the user on the card.
   */
  protected readonly role = computed(() =>
    this.viewer.accountType() === 'regular' ? '' : roleLabel(this.user().role),
  );
  /**
   * Empty for anyone but a group manager, and a fixed text for a manager without permissions. With
   * five names, `n` is 2: three names and "+2 More". With exactly three, `n` is 0 and the names
   * stand alone.
   */
  protected readonly properties = computed(() => {
    const user = this.user();
    if (!isGroupManager(user.role)) return '';
    if (!user.team_addresses_permissions?.length) return translate('No Properties Assigned');
    const all = propertyNamesOf(user);
    const names = all.slice(0, NAMES_SHOWN).map(isolate).join(', ');
    const n = all.length - NAMES_SHOWN;
    return n > 0 ? translate('{names} +{n} More', { names, n }) : names;
  });
}
