import { Injectable } from '@angular/core';
import { generateUniqueId } from './generate-unique-id';

/** The visitor's id in local storage "uuid", under which experiments are recorded. */
@Injectable({ providedIn: 'root' })
export class GenerateUuidService {
  createNewHash(): void {
    if (!localStorage.getItem('uuid')) localStorage.setItem('uuid', generateUniqueId());
  }
}
