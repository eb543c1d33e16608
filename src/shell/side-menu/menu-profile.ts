import type { Viewer } from '~/core/session/viewer';
import type { MenuReader } from './menu-items';

export interface MenuProfile extends MenuReader {
  name: string;
}

/** The facts about the person on which the menus depend. */
export function readProfile(viewer: Viewer): MenuProfile {
  return {
    accountType: viewer.accountType(),
    role: viewer.role(),
    isBeta: viewer.isBeta(),
    name: viewer.name() ?? '',
  };
}
