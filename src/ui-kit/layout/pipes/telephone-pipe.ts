import { Pipe, type PipeTransform } from '@angular/core';

/** Shows a North American number as "(555) 123-4567"; every other number stays as it was typed. */
@Pipe({ name: 'telephone' })
export class TelephonePipe implements PipeTransform {
  transform(phone: string | null | undefined, mode: 'format' | 'clean' = 'format'): string {
    if (!phone) return '';
    if (/^\s*\+(?!1)/.test(phone)) return phone;

    // Drops "+1" before counting the digits: "+1 555 123 456" has ten and is still incomplete.
    const digits = phone.replace('+1', '').replace(/\D/g, '');
    const local = digits.length === 11 && digits.startsWith('1') ? digits.slice(1) : digits;
    if (local.length !== 10) return phone;
    return mode === 'clean' ? local : `(${local.slice(0, 3)}) ${local.slice(3, 6)}-${local.slice(6)}`;
  }
}
