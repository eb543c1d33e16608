/** What is wrong with a row of a file. Rows with the same problem are listed together below these texts. */
export class RowProblem extends Error {
  override readonly name = 'RowProblem';

  constructor(
    readonly title: string,
    message: string,
  ) {
    super(message);
  }
}
