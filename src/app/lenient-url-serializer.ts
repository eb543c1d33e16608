import { DefaultUrlSerializer, type UrlTree } from '@angular/router';

/** Reads a stray "%" ("?utm_campaign=20%off") as a plain sign. Otherwise the router would refuse the whole address. */
export class LenientUrlSerializer extends DefaultUrlSerializer {
  override parse(url: string): UrlTree {
    return super.parse(url.replace(/[^/?&=#]+/g, escapeStray));
  }
}

function escapeStray(piece: string): string {
  try {
    // Uses the result: otherwise the build would drop the call.
    return decodeURIComponent(piece) && piece;
  } catch {
    return piece.replaceAll('%', '%25');
  }
}
