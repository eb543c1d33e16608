// Not translated: names.
export const SAMPLE_PEOPLE = [
  { name: 'Avery Collins', balance: '$120', used: '$70', isActive: true, hasConfirmed: true },
  { name: 'Daniel Osei', balance: '$0', used: '$100', isActive: false, hasConfirmed: false },
  { name: 'Mei Watanabe', balance: '$300', used: '$0', isActive: true, hasConfirmed: true },
  { name: 'Carlos Medina', balance: '$60', used: '$60', isActive: true, hasConfirmed: true },
  { name: 'Nadia Farouk', balance: '$120', used: '$180', isActive: true, hasConfirmed: true },
  { name: 'Peter Lund', balance: '$100', used: '$360', isActive: true, hasConfirmed: true },
  { name: 'Simone Baptiste', balance: '$100', used: '$900', isActive: true, hasConfirmed: true },
];
