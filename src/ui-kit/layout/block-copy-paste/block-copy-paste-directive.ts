import { Directive } from '@angular/core';

/** Blocks copy, cut and paste in a field: its content can only be typed. */
@Directive({
  selector: '[appBlockCopyPaste]',
  host: {
    '(paste)': '$event.preventDefault()',
    '(copy)': '$event.preventDefault()',
    '(cut)': '$event.preventDefault()',
  },
})
export class BlockCopyPasteDirective {}
