import { Steps } from './steps';

it('goes on from the step that failed', async () => {
  const steps = new Steps();
  const create = vi.fn(async () => ({ id: 7 }));
  const addNote = vi.fn().mockRejectedValueOnce(new Error('Refused')).mockResolvedValue('saved');
  const save = async () => {
    const property = await steps.run('property', create);
    return steps.run('notes', () => addNote(property.id));
  };

  // Two quick presses are one.
  await expect(Promise.all([save(), save()])).rejects.toThrow('Refused');
  await expect(save()).resolves.toBe('saved');
  expect(create).toHaveBeenCalledTimes(1);
  expect(addNote.mock.calls).toEqual([[7], [7]]);

  steps.reset();
  await save();
  expect(create).toHaveBeenCalledTimes(2);
});
