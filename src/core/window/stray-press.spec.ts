import { ignoreStrayPresses } from './stray-press';

it('ignores the second half of a double press if something else has appeared there', () => {
  ignoreStrayPresses();
  document.body.innerHTML = `
    <button id="delete"><i></i></button> <button id="answer"></button>
    <button id="row1"></button> <button id="row2"></button>
    <label><i></i><input type="checkbox" /></label>
    <p hidden><button id="item"></button></p>`;
  Element.prototype.checkVisibility = function () {
    return !this.closest('[hidden]');
  };
  let onTop = '#answer';
  document.elementFromPoint = () => document.querySelector(onTop);
  const heard: string[] = [];
  document.body.addEventListener('click', ({ target, detail }) =>
    heard.push(`${(target as Element).closest('[id]')?.id} ${detail}`),
  );
  const press = (selector: string, detail: number, clientX = 0) =>
    document
      .querySelector(selector)!
      .dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail, clientX }));

  press('#delete', 1);
  press('#answer', 2);
  press('#answer', 3);
  press('#delete i', 4);
  // A press by a key.
  press('#answer', 0);
  // A quick press on a neighbour.
  onTop = '#delete';
  press('#row1', 5, 10);
  document.querySelector('#row1')!.remove();
  onTop = '#row2';
  press('#row2', 6, 10);
  press('#row2', 7, 10);
  // A press on the menu of a control.
  document.querySelector('p')!.hidden = false;
  press('#item', 8, 20);
  expect(heard).toEqual(['delete 1', 'delete 4', 'answer 0', 'row1 5', 'row2 7']);

  press('label i', 1);
  press('label i', 2);
  press('input', 3);
  expect(document.querySelector('input')!.checked).toBe(true);
});
