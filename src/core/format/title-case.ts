import { TitleCasePipe } from '@angular/common';

const pipe = new TitleCasePipe();

/** "on the way" becomes "On The Way". Templates have the `titlecase` pipe. */
export function titleCase(text: string): string {
  return pipe.transform(text);
}
