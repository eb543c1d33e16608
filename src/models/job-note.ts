/** What the pro should know about one booking. */
export interface JobNote {
  id: number;
  booking_id: number;
  type: 'text' | 'image' | 'video';
  text: string | null;
  media_url: string | null;
}
