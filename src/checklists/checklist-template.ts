/** A ready-made checklist. Its texts are English, and are stored as they stand. */
export interface ChecklistTemplate {
  id: string;
  name: string;
  description: string;
  cards: { name: string; items: { title: string; note?: string; is_important?: boolean }[] }[];
}
