import { TestBed } from '@angular/core/testing';
import { QueryClient } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import { provideHttp } from '~/core/http/http-providers';
import type { ToDoCard } from '~/models/to-do-card';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { captionOf, itemsOf } from '../card-items';
import { ListFiller } from '../list-filler';
import { ToDosProvider } from './to-dos-provider';

/** What a person sees of the cards, without ids. */
const contentOf = (cards: ToDoCard[] = []) =>
  cards.map((card) => ({
    name: card.name,
    items: itemsOf(card).map(({ type, record }) => {
      if (type === 'note') return record.body;
      if (type === 'photo') return [record.photo_url, captionOf(record)];
      const { title, note, is_important, task_type, options, room_object, photo_notes } = record;
      const photos = photo_notes?.map((photo) => [photo.photo_url, captionOf(photo)]);
      return { title, note: note ?? '', is_important, task_type, options, item: room_object?.name, photos };
    }),
  }));

describe('checklists at the back end', () => {
  let backEnd: TestBackEnd;
  let toDos: ToDosProvider;
  let queries: QueryClient;
  const lists = () => queries.fetch(toDos.allLists, 0);
  const cardsOf = (id: number) => queries.fetch(toDos.getListDetail(id), 0);
  const fullList = async () => (await lists()).find(({ title }) => title === 'Guest-Ready Inspection')!;

  beforeEach(async () => {
    backEnd = await startBackEnd();
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    toDos = TestBed.inject(ToDosProvider);
    queries = TestBed.inject(QueryClient);
  });
  afterEach(() => backEnd.stop());

  it.each(['request', 'answer'])(
    'completes a copy once and in order, though each %s is lost at first',
    async (lost) => {
      const source = await fullList();
      const taken = { description: null, before_after_photos_state: 'inactive' } as const;
      await toDos.createList({ ...taken, title: 'guest-ready inspection (copy)' });
      const before = await lists();
      const http = TestBed.inject(HttpClientService);
      const post = http.post.bind(http);
      const tried = new Set<string>();
      vi.spyOn(http, 'post').mockImplementation(async (path, body) => {
        const request = JSON.stringify([path, body]);
        if (tried.has(request)) return post(path, body);
        tried.add(request);
        if (lost === 'answer') await post(path, body);
        throw new Error('No connection');
      });

      let id = 0;
      for (let press = 0; !id && press <= tried.size; press++) {
        id = await TestBed.inject(ListFiller)
          .copy(source.id, 0)
          .catch(() => 0);
      }

      expect((await lists()).slice(0, -before.length)).toMatchObject([
        { id, title: 'Guest-Ready Inspection (Copy 2)', before_after_photos_state: 'video' },
      ]);
      expect(contentOf(await cardsOf(id))).toEqual(contentOf(await cardsOf(source.id)));
    },
    30_000,
  );

  it('shows after each write what the next read will bring', async () => {
    const { id: listId } = await fullList();
    const at = { addressId: 0, listId };
    const [arrival, bedrooms, supplies] = (await cardsOf(listId)) as [ToDoCard, ToDoCard, ToDoCard];
    const toDo = {
      title: 'Air',
      note: '',
      estimated_time: 5,
      is_important: false,
      task_category_options: [],
    };
    const writes = [
      () => toDos.addToDo(at, [supplies.id, arrival.id], toDo),
      () => toDos.updateToDo(at, supplies.tasks[0]!.id, { title: 'Count', room_object: null }),
      () => toDos.addRoomNote(listId, supplies.id, 'Last'),
      () => toDos.updateRoomNote(listId, arrival.notes[0]!.id, 'Changed'),
      () => toDos.setItemsDisplayOrder(listId, bedrooms.id, itemsOf(bedrooms).reverse()),
      () => toDos.updateToDoOrder(listId, arrival.id, arrival.tasks.map(({ id }) => id).reverse()),
      () => toDos.deleteToDo(at, bedrooms.tasks[0]!.id),
      () => toDos.deleteRoomNote(listId, bedrooms.notes[0]!.id),
      async () => toDos.updateGroup(listId, await toDos.addGroup('Patio')),
      () => toDos.updateRoomPriority(listId, [supplies.id, bedrooms.id, arrival.id]),
      () => toDos.updateGroupName(listId, bedrooms.id, 'Upstairs'),
      () => toDos.deleteGroup(listId, arrival.id),
    ];
    for (const write of writes) {
      const before = contentOf(await cardsOf(listId));
      await write();
      const shown = contentOf(queries.get(toDos.getListDetail(listId).key));
      expect(shown).not.toEqual(before);
      expect(shown).toEqual(contentOf(await cardsOf(listId)));
    }
  });
});
