import { ignoreStrayPresses } from './stray-press';

it('leaves out the second half of a double press where something else has come up', () => {
  ignoreStrayPresses();
  document.body.innerHTML = `
    <button id="delete">Delete<i></i></button> <button id="answer">Delete</button>
    <label><i></i><input type="checkbox" /></label>`;
  const heard: string[] = [];
  document.body.addEventListener('click', ({ target, detail }) =>
    heard.push(`${(target as Element).closest('[id], label')?.id} ${detail}`),
  );
  const press = (selector: string, detail: number) =>
    document
      .querySelector(selector)!
      .dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));

  press('#delete', 1);
  press('#answer', 2);
  press('#answer', 3);
  press('#delete i', 4);
  // By a key.
  press('#answer', 0);
  expect(heard).toEqual(['delete 1', 'delete 4', 'answer 0']);

  const box = document.querySelector('input')!;
  press('label i', 1);
  press('label i', 2);
  press('input', 3);
  expect(box.checked).toBe(true);
});
