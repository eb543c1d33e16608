import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import type { RoomFields } from '~/inventory/shared/rooms-service';

export function roomForm({ name, floor, category }: RoomFields) {
  return new FormGroup({
    name: new FormControl(name, {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
    floor: new FormControl(floor, Validators.required),
    category: new FormControl(category, { nonNullable: true, validators: Validators.required }),
  });
}

export function enteredRoom(form: ReturnType<typeof roomForm>): RoomFields {
  const room = form.getRawValue();
  return { ...room, name: room.name.trim() };
}
