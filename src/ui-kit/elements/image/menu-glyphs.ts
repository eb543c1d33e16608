import {
  addOutline,
  calendarOutline,
  chatbubblesOutline,
  checkboxOutline,
  chevronBackOutline,
  chevronDownOutline,
  chevronForwardOutline,
  closeOutline,
  constructOutline,
  cubeOutline,
  ellipsisHorizontalOutline,
  fileTrayStackedOutline,
  flashOutline,
  homeOutline,
  notificationsOutline,
  peopleOutline,
  receiptOutline,
  searchOutline,
  trendingUpOutline,
} from 'ionicons/icons';
import { glyphDrawing } from '~/core/util/glyph-drawing';

const GLYPHS: Record<string, string | undefined> = {
  'assets/svg/add-outline.svg': addOutline,
  'assets/svg/calendar-outline.svg': calendarOutline,
  'assets/svg/chatbubbles-outline.svg': chatbubblesOutline,
  'assets/svg/checkbox-outline.svg': checkboxOutline,
  'assets/svg/chevron-back-outline.svg': chevronBackOutline,
  'assets/svg/chevron-down-outline.svg': chevronDownOutline,
  'assets/svg/chevron-forward-outline.svg': chevronForwardOutline,
  'assets/svg/close-outline.svg': closeOutline,
  'assets/svg/construct-outline.svg': constructOutline,
  'assets/svg/cube-outline.svg': cubeOutline,
  'assets/svg/ellipsis-horizontal-outline.svg': ellipsisHorizontalOutline,
  'assets/svg/file-tray-stacked-outline.svg': fileTrayStackedOutline,
  'assets/svg/flash-outline.svg': flashOutline,
  'assets/svg/home-outline.svg': homeOutline,
  'assets/svg/notifications-outline.svg': notificationsOutline,
  'assets/svg/people-outline.svg': peopleOutline,
  'assets/svg/receipt-outline.svg': receiptOutline,
  'assets/svg/search-outline.svg': searchOutline,
  'assets/svg/trending-up-outline.svg': trendingUpOutline,
};

/**
 * Replaces the address of a menu icon by the drawing itself. These drawings come with the code: the first screen has
 * them at once, with twenty requests less. Other pictures are fetched where they are shown.
 */
export function drawingOf(url: string): string {
  const glyph = GLYPHS[url];
  return glyph ? glyphDrawing(glyph) : url;
}
