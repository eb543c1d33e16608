import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';

interface BlacklistEntry {
  homekeeper?: { name?: string | null; firstName?: string };
}

const firstWord = (name: string) => name.split(' ')[0] ?? name;

/** The account's blacklist and favorites for all properties. `ProsService` has the lists of each property. */
@Injectable({ providedIn: 'root' })
export class ProMarksService {
  private readonly http = inject(HttpClientService);

  getHkBlackListed(): Promise<BlacklistEntry[]> {
    return this.getEntries('api/v1/customer/homekeepers/blacklisted');
  }

  getElegibleForBlacklist(): Promise<BlacklistEntry[]> {
    return this.getEntries('api/v1/customer/homekeepers/eligible-for-blacklist');
  }

  addBlacklist(proId: number): Promise<unknown> {
    return this.http.post(api`api/v1/customer/homekeepers/${proId}/add-to-blacklist`, {});
  }

  removeBlacklist(proId: number): Promise<unknown> {
    return this.http.delete(api`api/v1/customer/homekeepers/${proId}/remove-from-blacklist`);
  }

  addFavorite(proId: number): Promise<unknown> {
    return this.http.post(api`api/v1/customer/homekeepers/${proId}/add-to-favorites`, {});
  }

  removeFavorite(proId: number): Promise<unknown> {
    return this.http.delete(api`api/v1/customer/homekeepers/${proId}/remove-from-favorites`);
  }

  private async getEntries(path: string): Promise<BlacklistEntry[]> {
    return (await this.http.get<BlacklistEntry[]>(path)).map((entry) => {
      const pro = entry.homekeeper;
      return pro?.name ? { ...entry, homekeeper: { ...pro, firstName: firstWord(pro.name) } } : entry;
    });
  }
}

/** Adds a short name to each blacklisted pro. */
export function formatAppliedFlow<T extends { blacklisted_hks: { name?: string | null }[] }>(flow: T) {
  const blacklisted_hks = flow.blacklisted_hks.map((pro) => ({
    ...pro,
    ...(pro.name && { formatedName: firstWord(pro.name) }),
  }));
  return { ...flow, blacklisted_hks };
}

/** The question before a change of the blacklist or the favorites. */
export function confirmText(kind: string, name: string) {
  // Not translated: no screen shows these texts.
  const texts = {
    addBlacklist: {
      title: 'Add to Blacklist?',
      btConfirm: 'Blacklist',
      description: `Are you sure you want to add ${name} to your blacklist?  This will remove them from any cleanings you have scheduled with them and ensure you are not paired in the future.`,
    },
    removeBlacklist: {
      title: 'Remove Blacklist?',
      btConfirm: 'Remove',
      description: `Are you sure you want to remove ${name} from your blacklist?  This will ensure that you can be paired in the future.`,
    },
    addFavorite: {
      title: 'Add to Favorite?',
      btConfirm: 'Favorite',
      description: `Are you sure you want to add ${name} to your favorites?  We always try to pair you with your favorite first.`,
    },
    removeFavorite: {
      title: 'Remove from Favorite?',
      btConfirm: 'Unfavorite',
      description: `Are you sure you want to remove ${name} from your favorites?  We always try to pair you with your favorite first.`,
    },
  };
  return new Map(Object.entries(texts)).get(kind);
}
