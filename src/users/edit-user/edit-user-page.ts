import { Component, computed, effect, inject } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { ConvertFirstComponent } from '~/auth/shared/convert-first-component';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PageQuestions } from '../page-questions';
import { PageWays } from '../page-ways';
import { RoleChoice } from '../roles/role-choice';
import { RoleChoiceComponent } from '../roles/role-choice-component';
import { canEdit, canManage } from '../roles/roles';
import { recordOf } from '../shared/record-of';
import { UserService } from '../shared/user-service';

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** Changes a user's name, e-mail, password, phone and role. Parameter: `userId`. */
@Component({
  selector: 'app-edit-user-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ConvertFirstComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    InputInternationalPhoneComponent,
    LoadErrorComponent,
    PageComponent,
    RoleChoiceComponent,
    TextComponent,
  ],
  templateUrl: './edit-user-page.html',
})
export class EditUserPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly userService = inject(UserService);
  private readonly authState = inject(AuthState);
  private readonly viewer = inject(Viewer);
  protected readonly ways = new PageWays();
  private readonly questions = new PageQuestions();

  protected readonly inPanel = inject(IN_PANEL);
  private readonly id = this.ways.requireId('userId');
  protected readonly user = recordOf(
    query(() => this.userService.users),
    this.id,
  );
  /** Whether a guest opens their own page. They must sign up first. */
  protected readonly isGuestThemselves = computed(
    () => this.authState.isGuest() && this.user.data()?.role === 'owner',
  );
  protected readonly offersSaving = computed(() => {
    const user = this.user.data();
    return !!user && canEdit(this.viewer, user);
  });
  protected readonly offersDeletion = computed(() => {
    const user = this.user.data();
    return !!user && canManage(this.viewer, user);
  });
  protected readonly choice = new RoleChoice(this.user.data);
  protected readonly loading = together(this.user, this.choice.teams);
  protected readonly title = computed(() => {
    const user = this.user.data();
    return user ? translate('Edit {name}', { name: user.first_name }) : '';
  });

  protected readonly form = new FormGroup({
    first_name: text(Validators.minLength(2)),
    last_name: text(Validators.minLength(2)),
    email: text(Validators.required, CustomValidators.validateEmail),
    password: text(),
    // A stored phone number can be changed, but not removed.
    phone: text(({ value }) => (this.user.data()?.phone && !value ? { required: true } : null)),
    ...this.choice.controls,
  });
  protected readonly submission = new Submission(this.form, () => {
    const user = this.user.data();
    return user && { ...user, role: user.role === 'owner' ? null : user.role };
  });

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    effect(() => {
      if (this.user.data() && !this.offersSaving()) this.form.disable();
    });
  }

  protected readonly save = this.submission.action(async (changes) => {
    const { role: _role, team: _team, teamName: _name, password, phone, ...person } = changes;
    const digits = phone?.replace(/\D/g, '');
    await this.choice.save(this.id);
    await this.userService.updateUserInfo(
      {
        ...trimmed(person),
        ...(password && { password }),
        ...(digits && { phone: `+${digits}` }),
      },
      this.id,
    );
    await this.panel.leavePage(
      this.params,
      this.ways.isEmployerPortal ? {} : { backPage: `user/${this.id}` },
    );
  });

  protected async delete(): Promise<void> {
    const name = this.user.data()?.first_name ?? '';
    const isDeleted = await this.questions.deleteUser(this.id, {
      title: translate('Delete {name}', { name }),
      body: translate('Are you sure you want to remove {name} account?', { name }),
      confirmText: 'Delete Account',
    });
    this.submission.error.set(this.questions.error());
    if (isDeleted) await this.ways.toList('users');
  }
}
