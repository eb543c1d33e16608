import { getCardSuggestions, getTaskSuggestionsForCard } from './suggestions';

describe('the suggestions of the editor', () => {
  const allButGarage = [
    'kitchen',
    'BEDROOM',
    'Bathroom',
    'Living Room',
    'Dining Room',
    'Office',
    'Laundry Room',
  ];

  it.each([
    [allButGarage, ['Garage']],
    [
      [...allButGarage, 'Garage'],
      ['Bedroom', 'Bathroom'],
    ],
  ])('name the cards that %j lack', (names, offered) => expect(getCardSuggestions(names)).toEqual(offered));

  it.each([
    ['Dining Room & Kitchen', /dishes|countertops|stove|refrigerator|Sweep and mop/],
    ['Pantry', /bed|sheets|Vacuum floor|Dust surfaces|closet|toilet|tub|sink|mirrors|Mop floor/],
  ])('are three different titles for %s', (name, fitting) => {
    const titles = getTaskSuggestionsForCard(name);
    expect(new Set(titles.filter((title) => fitting.test(title))).size).toBe(3);
  });
});
