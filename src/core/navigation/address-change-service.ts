import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Announces a property that was chosen outside the page that shows it, to pages on the screen at that moment. */
@Injectable({ providedIn: 'root' })
export class AddressChangeService {
  private readonly changes = new Subject<number>();

  readonly addressChange$ = this.changes.asObservable();

  changeAddress(addressId: number): void {
    this.changes.next(addressId);
  }
}
