import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { SingleCreation } from '~/core/data/single-creation';
import { Steps } from '~/core/data/steps';
import { nameOf } from '~/core/format/name-of';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PageWays } from '../page-ways';
import { RoleChoice } from '../roles/role-choice';
import { RoleChoiceComponent } from '../roles/role-choice-component';
import { UserService } from '../shared/user-service';
import { InvitationComponent } from './invitation-component';

// Not translated: the back end's words for an e-mail address that is taken.
const EMAIL_IN_USE = ['Email has already been taken', 'This email is already in use.'];

const REASONS = [
  {
    title: 'Shared Data',
    text: 'Assign properties to each user to let them see their job history, maintenance records, and more.',
    picture: 'assets/img/cloud-service.svg',
  },
  {
    title: 'Shared Inbox',
    text: 'More easily send messages to pros as a group, with anyone able to come in and out of the conversation.',
    picture: 'assets/img/inbox.svg',
  },
  {
    title: 'No Additional Cost',
    text: 'Add unlimited users to your account at no additional cost.',
    picture: 'assets/img/free.svg',
  },
];

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** Adds a user to the account, and then offers the message that invites them. */
@Component({
  selector: 'app-add-new-user-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    InvitationComponent,
    LoadErrorComponent,
    PageComponent,
    RoleChoiceComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './add-new-user-page.html',
  styleUrl: './add-new-user-page.scss',
})
export class AddNewUserPage {
  private readonly params = inject(PageParams);
  private readonly userService = inject(UserService);
  private readonly steps = new Steps();
  private readonly creation = new SingleCreation(
    this.userService.users,
    ({ first_name, last_name, email }) => [first_name, last_name, email?.toLowerCase()],
  );
  private readonly ways = new PageWays();

  protected readonly isEmployerPortal = this.ways.isEmployerPortal;
  protected readonly addText = this.isEmployerPortal ? 'Add Admin' : 'Add User';
  protected readonly addedText = this.isEmployerPortal ? 'Admin Added' : 'User Added';
  protected readonly reasons = REASONS;

  protected readonly person = new FormGroup({
    first_name: text(CustomValidators.validateName),
    last_name: text(CustomValidators.validateName),
    email: text(Validators.required, CustomValidators.validateEmail),
    password: text(Validators.required),
  });
  protected readonly choice = new RoleChoice();
  protected readonly submission = new Submission(
    new FormGroup({ person: this.person, ...this.choice.controls }),
  );

  /** The password is kept nowhere else, and is gone when the page closes. */
  protected readonly addedUser = signal<{ name: string; password: string } | null>(null);

  protected readonly add = this.submission.action(async () => {
    const { id, ...user } = await this.steps.run('user', () => this.createUser());
    await this.choice.save(id);
    this.params.setEntered({ entered: undefined });
    this.addedUser.set({ name: nameOf(user), password: user.password });
  });

  constructor() {
    keepEntered(this.person);
  }

  protected readonly finish = () => this.ways.toList('users');

  private async createUser() {
    const { password, ...typed } = this.person.getRawValue();
    const user = { ...trimmed(typed), password };
    // Locks the fields: their values belong to the new user now, even if a later step fails.
    this.person.disable();
    try {
      const { id } = await this.creation.save([user.first_name, user.last_name, user.email.toLowerCase()], {
        create: () => this.userService.addNewUser(user),
        update: async (id) => {
          await this.userService.updateUserInfo(user, id);
          return { id };
        },
      });
      return { ...user, id };
    } catch (error) {
      this.person.enable();
      if (!EMAIL_IN_USE.some((words) => errorMessage(error).includes(words))) throw error;
      throw new Error(
        'Someone is already using this email. If this user wants to join your account instead, please contact the Concierge for help.',
        { cause: error },
      );
    }
  }
}
