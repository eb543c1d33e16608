import { Directive } from '@angular/core';

/** For a field whose content can only be typed. */
@Directive({
  selector: '[appBlockCopyPaste]',
  host: {
    '(paste)': '$event.preventDefault()',
    '(copy)': '$event.preventDefault()',
    '(cut)': '$event.preventDefault()',
  },
})
export class BlockCopyPasteDirective {}
