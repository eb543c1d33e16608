export interface ThumbtackCategory {
  categoryName: string;
  /** Text, because a number can't hold so many digits. */
  categoryId: string;
}

// Not translated: the names by which the two systems know their kinds of work.
const CATEGORIES: [serviceType: string, categoryName: string, categoryId: string][] = [
  ['Appliance Repair', 'Appliance Repair or Maintenance', '166573972257055145'],
  ['Carpet Cleaning', 'Carpet Cleaning', '122435952865247528'],
  ['Junk Removal', 'Junk Removal', '150848602323501530'],
  ['House Cleaning', 'House Cleaning', '219264413294461288'],
  ['Pressure Washing', 'Pressure Washing', '124317505632420266'],
  ['Window Washing', 'Window Cleaning', '122707076295909723'],
  ['Locksmith', 'Lock Installation and Repair', '135130438449717531'],
  ['Handyman', 'Handyman', '109125193401647362'],
  ['Inspection', 'Home Inspection', '152053870920155482'],
  ['Lawn and Garden', 'Full Service Lawn Care', '240123621172183344'],
  ['Lawn & Garden Care', 'Full Service Lawn Care', '240123621172183344'],
  ['Tree Trimming', 'Tree Trimming and Removal', '240142059022278971'],
  ['Painting', 'Interior Painting', '122681972262289742'],
  ['Plumbing', 'Plumbing Drain Repair', '124332799881036214'],
  ['Pool Cleaning', 'Swimming Pool Cleaning, Maintenance, and Inspection', '151786726772498727'],
  ['Pest Control', 'Pest Control Services', '133665232699441654'],
  ['Cleaning', 'House Cleaning', '219264413294461288'],
];

/** The partner's category for one of our service types, if there is one. */
export function getThumbtackCategory(serviceType: string): ThumbtackCategory | undefined {
  const row = CATEGORIES.find(([name]) => name === serviceType);
  return row && { categoryName: row[1], categoryId: row[2] };
}
