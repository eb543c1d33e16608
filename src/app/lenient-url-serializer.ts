import { DefaultUrlSerializer, type UrlTree } from '@angular/router';

/** Reads a stray "%" ("?utm_campaign=20%off") as that sign. The router would drop the whole address over it. */
export class LenientUrlSerializer extends DefaultUrlSerializer {
  override parse(url: string): UrlTree {
    return super.parse(url.replace(/[^/?&=#]+/g, escapeStray));
  }
}

function escapeStray(piece: string): string {
  try {
    // The build drops a call whose result is not used.
    return decodeURIComponent(piece) && piece;
  } catch {
    return piece.replaceAll('%', '%25');
  }
}
