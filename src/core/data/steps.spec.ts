import { Steps } from './steps';

it('goes on from the step that failed', async () => {
  const steps = new Steps();
  const create = vi.fn(async () => ({ id: 7 }));
  const addNote = vi.fn().mockRejectedValueOnce(new Error('Refused')).mockResolvedValue('saved');
  const save = async () => {
    const property = await steps.run('property', create);
    return steps.run('notes', () => addNote(property.id));
  };

  // Two quick presses count as one.
  await expect(Promise.all([save(), save()])).rejects.toThrow('Refused');
  await expect(save()).resolves.toBe('saved');
  expect(create).toHaveBeenCalledTimes(1);
  expect(addNote.mock.calls).toEqual([[7], [7]]);

  steps.reset();
  await save();
  expect(create).toHaveBeenCalledTimes(2);
});

it('finds the record of an unanswered try as it was sent, even if another try got no answer since', async () => {
  const steps = new Steps();
  const made = ['Coast'];
  let isLost = true;
  const create = (name: string) => {
    const former = made.length;
    return steps.create(
      'group',
      async () => {
        // The first creation arrives late.
        if (name !== 'Coast') made.push('Coast', name);
        if (isLost) throw new Error('No connection');
        return name;
      },
      async () => made.slice(former).find((one) => one === name),
    );
  };

  for (const name of ['Coast', 'Hills']) await expect(create(name)).rejects.toThrow('No connection');
  isLost = false;
  await expect(create('Lake')).resolves.toBe('Coast');
  expect(made).toEqual(['Coast', 'Coast', 'Hills']);
});
