import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SingleCreation } from '~/core/data/single-creation';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { RoomsService } from '~/inventory/shared/rooms-service';
import { PageComponent } from '~/shell/page/page-component';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { leavingRoom, requireParams } from './leaving';
import { floorItems, ROOM_TYPES, roomType, roomTypeItems } from './room-choices';
import { enteredRoom, roomForm } from './room-form';

const FIRST_TYPE = 'bedroom';

/** Parameters: `addressId`, `floor`, `cameFromBuildMap`. */
@Component({
  selector: 'app-add-new-room-page',
  imports: [
    AutoCompleteComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    PageComponent,
    SelectComponent,
  ],
  template: `
    <app-page title="Add Room" canGoBack>
      <form class="fields" [veskForm]="submission">
        <vesk-card>
          <div class="fields">
            <vesk-auto-complete
              label="Room"
              icon="assets/svg/information-circle.svg"
              errorMessage="Please enter the name of the room."
              isToSearchBetweenOptions
              showsValue
              [minSearchLength]="1"
              [options]="names()"
              [form]="form.controls.name"
            />
            <vesk-select
              label="Floor"
              icon="assets/svg/home.svg"
              [items]="floorSelectItems"
              [form]="form.controls.floor"
            />
            <vesk-select
              label="Room Type"
              icon="assets/svg/ellipsis-horizontal-circle.svg"
              [items]="roomTypeSelectItems"
              [form]="form.controls.category"
            />
          </div>
        </vesk-card>
        <vesk-error-message [text]="submission.error()" />
        <vesk-button class="primary" text="Add Room" [action]="addRoom" />
      </form>
    </app-page>
  `,
})
export class AddNewRoomPage {
  private readonly params = inject(PageParams);
  private readonly roomsService = inject(RoomsService);
  private readonly leave = leavingRoom();

  private readonly addressId = Number(this.params.get('addressId'));
  private readonly floor = this.params.get<number>('floor') ?? 1;
  protected readonly floorSelectItems = floorItems(this.floor);
  protected readonly roomTypeSelectItems = roomTypeItems(FIRST_TYPE);
  protected readonly names = computed(() =>
    ROOM_TYPES.map(({ display, value }, index) => ({
      display: translate(display),
      value: translate(value),
      type: this.roomTypeSelectItems[index]?.value ?? FIRST_TYPE,
    })),
  );
  protected readonly form = roomForm({ name: '', floor: this.floor, category: FIRST_TYPE });
  protected readonly submission = new Submission(this.form);

  private readonly creation = new SingleCreation(
    this.roomsService.rooms(this.addressId),
    ({ name, floor, category }) => [name, floor, roomType(category)],
  );

  constructor() {
    requireParams('addressId');
    const { name, category } = this.form.controls;
    name.valueChanges.pipe(takeUntilDestroyed()).subscribe((text) => {
      // The type follows the name until somebody chooses a type.
      if (category.pristine) category.setValue(this.typeNamedIn(text));
    });
  }

  protected readonly addRoom = this.submission.action(async () => {
    const room = enteredRoom(this.form);
    await this.creation.save([room.name, room.floor, roomType(room.category)], {
      create: () => this.roomsService.addRooms(this.addressId, [room]),
    });
    await this.leave();
  });

  /** "Guest bathroom" in the name means the type "bathroom". */
  private typeNamedIn(text: string): string {
    const isNamed = (name: string) => text.toLowerCase().includes(name.toLowerCase());
    return this.names().find(({ display }) => display.split(' / ').some(isNamed))?.type ?? FIRST_TYPE;
  }
}
