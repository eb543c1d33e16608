/*
 * Returns the photo notes for one room of a job: those on the room itself and those on each of its
 * to-dos. Both kinds are stored as photo notes of the property and matched by object_id.
 */
import type { JobRoomPhotos } from '../../src/models/photo-note.ts';
import { fail, type App } from '../http.ts';
import { jobRooms, jobToDos } from '../records/job-to-do.ts';
import { photoNotes } from '../records/photo-note.ts';
import { find } from '../resource.ts';
import { signedIn } from '../session.ts';

export default function (app: App): void {
  app.get('/api/v1/customer/addresses/:id{[0-9]+}/jobs/:job{[0-9]+}/rooms/:room{[0-9]+}/tasks', (c) => {
    const session = signedIn(c);
    const room = find(session, jobRooms, c.req.param('room'));
    // The room is found by its own id, so the property and job in the path must agree with it.
    // Otherwise the answer is the same 404 as for a missing room.
    if (room.address_id !== Number(c.req.param('id')) || room.job_id !== Number(c.req.param('job')))
      fail(404, 'This record does not exist any more.');
    // Used for the room and for each to-do, as a note refers to either through object_id.
    const notesOf = (id: number) =>
      session.at(room.address_id, photoNotes).filter((note) => note.object_id === id);
    // Gets the to-dos of the whole job first and then keeps those of this room. A to-do without
    // notes stays in the list with an empty photo_notes.
    const tasks = session.store
      .where(jobToDos, session.account.id, 'job_id', room.job_id)
      .filter(({ room_id }) => room_id === room.id)
      .map(({ id }) => ({ id, photo_notes: notesOf(id) }));
    return c.json({ room: { photo_notes: notesOf(room.id) }, tasks } satisfies JobRoomPhotos);
  });
}
