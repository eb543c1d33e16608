import { TestBed } from '@angular/core/testing';
import { QueryClient } from '~/core/data/query-client';
import { provideHttp } from '~/core/http/http-providers';
import { UtilService } from '~/core/util/util-service';
import type { ToDoCard } from '~/models/to-do-card';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { startBackEnd } from '~/test-back-end';
import { itemsOf } from '../../card-items';
import { ToDosProvider } from '../../shared/to-dos-provider';
import { KeptDrafts } from './kept-drafts';

async function openList() {
  const backEnd = await startBackEnd();
  TestBed.configureTestingModule({ providers: [provideHttp()] });
  const [toDos, queries] = [TestBed.inject(ToDosProvider), TestBed.inject(QueryClient)];
  const lists = await queries.fetch(toDos.allLists);
  const listId = lists.find(({ title }) => title === 'Guest-Ready Inspection')!.id;
  const readCards = () => queries.fetch(toDos.getListDetail(listId), 0);
  return { backEnd, listId, readCards, editing: TestBed.inject(KeptDrafts).of({ listId, addressId: 0 }) };
}

it('does not undo what others have changed or deleted in the list meanwhile', async () => {
  const { backEnd, listId, readCards, editing } = await openList();
  const find = async () => {
    const found = (await readCards()).flatMap(({ id: cardId, tasks }) =>
      tasks.filter(({ room_object }) => room_object).map((record) => ({ cardId, record })),
    );
    return found[0]!;
  };
  const { cardId, record } = await find();
  const item = { type: 'task', id: record.id, record } as const;
  const path = `api/v1/customer/addresses/0/task-lists/${listId}/tasks/${record.id}`;
  const open = () => {
    editing.edit(cardId, item);
    return editing.toDos.edited.get(record.id)!;
  };

  const draft = open();
  await backEnd.send('PUT', path, { title: 'Of a colleague' });
  draft.form.patchValue({ note: 'Mine', itemName: 'Hand Soap' });
  await editing.toDos.saveAndExitEditMode(draft);
  expect((await find()).record).toMatchObject({
    title: 'Of a colleague',
    note: 'Mine',
    room_object: { name: 'Hand Soap' },
    options: [{ notes: 'Count # of Hand Soap' }],
  });

  const untouched = open();
  editing.follow(await readCards());
  expect(untouched.entry()).toMatchObject({ title: 'Of a colleague', note: 'Mine' });
  backEnd.takeCalls();
  await editing.toDos.saveAndExitEditMode(untouched);
  expect(backEnd.takeCalls().filter((call) => !call.startsWith('GET'))).toEqual([]);

  const offer = vi.spyOn(TestBed.inject(ConfirmService), 'confirm').mockResolvedValue(true);
  open().form.patchValue({ note: 'Typed too late' });
  await backEnd.send('DELETE', path, {});
  editing.follow(await readCards());
  expect(editing.toDos.edited.all()).toEqual([]);
  expect(offer.mock.lastCall![0].body).toContain('Typed too late');

  const card = (await readCards()).find(({ notes }) => notes.length)!;
  const note = card.notes[0]!;
  editing.edit(card.id, { type: 'note', id: note.id, record: note });
  editing.texts.edited.get(note.id)!.text.setValue('Written too late');
  await backEnd.send('DELETE', `api/v1/customer/text-notes/${note.id}`, {});
  editing.follow(await readCards());
  expect(offer.mock.lastCall![0].body).toContain('Written too late');

  const complaint = vi.spyOn(TestBed.inject(UtilService), 'showError');
  await editing.cards.updateItemOrder(card.id, itemsOf(card).reverse());
  expect(complaint).toHaveBeenCalledWith(`Deleted in the meantime: ${note.body}`, 3000);
  backEnd.stop();
});

it('adds an item once, with its newest words, though an answer is lost and an equal item exists', async () => {
  const backEnd = await startBackEnd();
  TestBed.configureTestingModule({ providers: [provideHttp()] });
  const [toDos, queries] = [TestBed.inject(ToDosProvider), TestBed.inject(QueryClient)];
  const listId = (await queries.fetch(toDos.allLists))[0]!.id;
  const readCard = async () => (await queries.fetch(toDos.getListDetail(listId), 0))[0]!;
  const { id: cardId } = await readCard();
  const { texts, toDos: items } = TestBed.inject(KeptDrafts).of({ listId, addressId: 0 });
  const addText = async (...versions: string[]) => {
    texts.startAddTextItem(cardId);
    const draft = texts.added.get(cardId)!;
    for (const version of versions) {
      draft.text.setValue(version);
      await texts.saveNewTextItem(draft);
    }
  };
  const addToDo = async (...versions: string[]) => {
    items.startAddToDoInline(cardId);
    const draft = items.added.get(cardId)!;
    for (const title of versions) {
      draft.form.patchValue({ title });
      await items.saveNewToDo(draft);
    }
  };

  for (const add of [addText, addToDo]) {
    await add('Key');
    backEnd.loseNextAnswer();
    await add('Key', 'Spare key');
  }
  const { notes, tasks } = await readCard();
  const words = [...notes, ...tasks]
    .toSorted((one, other) => one.id - other.id)
    .map((record) => ('body' in record ? record.body : record.title));
  expect(words.filter((text) => /key$/i.test(text))).toEqual(['Key', 'Spare key', 'Key', 'Spare key']);
  backEnd.stop();
});

it('lets a person copy unsaved words after others have deleted the card or the whole list', async () => {
  const { backEnd, listId, readCards, editing } = await openList();
  const cards = await readCards();
  const [{ id: first, tasks }, { id: second }] = cards as [ToDoCard, ToDoCard];
  editing.follow(cards);
  for (const [cardId, text] of [
    [first, 'Half written'],
    [second, 'Another'],
  ] as const) {
    editing.startAddTextItem(cardId);
    editing.texts.added.get(cardId)!.text.setValue(text);
  }
  editing.edit(first, { type: 'task', id: tasks[0]!.id, record: tasks[0]! });
  editing.toDos.edited.all()[0]!.form.patchValue({ title: 'Knock', note: 'Twice' });

  const offer = vi.spyOn(TestBed.inject(ConfirmService), 'confirm').mockResolvedValue(true);
  await backEnd.send('POST', `api/v1/customer/address-task-groups/${first}/remove-from-task-list`, {
    address_task_list_id: listId,
  });
  editing.follow(await readCards());
  expect(offer).toHaveBeenCalledOnce();
  expect(offer.mock.lastCall![0].body).toMatch(/Knock\nTwice\n.*Half written$/s);

  TestBed.inject(KeptDrafts).keepOnly([]);
  expect(offer.mock.lastCall![0].body).toMatch(/:\n\nAnother$/);
  backEnd.stop();
});
