import { Pipe, type PipeTransform } from '@angular/core';

/** What stands before an answer: "Rooms:", but "Which room is it in?". */
@Pipe({ name: 'questionLabel' })
export class QuestionLabelPipe implements PipeTransform {
  transform(label: string): string {
    return /[?:]\s*$/.test(label) ? label : `${label}:`;
  }
}
