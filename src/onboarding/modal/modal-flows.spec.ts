import { type ModalFlow, flowTexts } from './modal-flows';

it.each<[ModalFlow, { lacksProperty?: boolean; isWide?: boolean }, object]>([
  [
    'toDos',
    { lacksProperty: true },
    {
      title: 'Getting Started: Add Properties',
      subTitle: 'Please add your properties before setting up checklists.',
      description: expect.stringMatching(/^Jobs get done right/) as string,
      buttonText: 'Set Up Checklists',
    },
  ],
  [
    'schedule',
    { lacksProperty: true },
    { title: 'Getting Started: Schedule', subTitle: 'Add your properties to get started.' },
  ],
  ['selectIntegration', { isWide: false }, { title: 'Integrate' }],
  ['goals', { isWide: false }, { title: 'Getting Started' }],
  ['createConciergeRules', {}, { description: '', buttonText: '' }],
])('words the flow %s for %o', (flow, shown, texts) => {
  expect(flowTexts(flow, { lacksProperty: false, isWide: true, ...shown })).toMatchObject(texts);
});
