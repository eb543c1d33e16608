import { Pipe, type PipeTransform } from '@angular/core';

/** Puts a colon behind a label, unless it is a question: "Rooms:", but "Which room is it in?". */
@Pipe({ name: 'questionLabel' })
export class QuestionLabelPipe implements PipeTransform {
  transform(label: string): string {
    return /[?:]\s*$/.test(label) ? label : `${label}:`;
  }
}
