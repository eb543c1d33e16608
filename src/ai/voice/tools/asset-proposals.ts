import { inject, Injectable, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient } from '~/core/data/query-client';
import { translate } from '~/core/translation/translation-service';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { CatalogueService } from '~/inventory/shared/catalogue-service';
import { RoomObjectsService } from '~/inventory/shared/room-objects-service';
import type { GenomeCategory } from '~/models/genome-category';
import { buildAddressName } from '~/properties/shared/property-names';
import { LlmService } from '../../shared/llm-service';
import { GeminiLiveService } from '../live/gemini-live-service';
import { wrongDetection } from '../model-texts';
import { textOf, type ToolArguments } from './tool-arguments';

export interface AssetCard {
  id: number;
  categoryName: string;
  addressName: string;
  iconUrl?: string;
  args: { address_id: number; category_id?: number };
  /** From 0: top left, top right, bottom left, bottom right. */
  corner: number;
}

const CORNERS = 4;

// Not translated: it is for the model.
const MATCHER_PROMPT =
  'You are a category matcher for home assets. Given an asset name and description, pick the BEST matching category from the provided list. You MUST always return a category_id - never fail to match. If no category is a close match, pick the most reasonable general one (e.g. "Other", "Furniture", "Kitchen Applicance"). Also return the new_category_name ONLY if you believe none of the existing categories are appropriate and a new one should be created.';
// Not translated: it is for the model.
const MATCHER_SCHEMA = {
  type: 'object',
  properties: {
    category_id: { type: 'number', description: 'The ID of the best matching category. Always provide one.' },
    new_category_name: {
      type: 'string',
      description:
        'Only set this if no existing category fits and a new one should be created. Otherwise omit.',
    },
  },
  required: ['category_id'],
};

/** What the model has seen through the camera and proposes to add. The user decides on each asset. */
@Injectable()
export class AssetProposals {
  private readonly catalogue = inject(CatalogueService);
  private readonly client = inject(ClientService);
  private readonly live = inject(GeminiLiveService);
  private readonly llm = inject(LlmService);
  private readonly queries = inject(QueryClient);
  private readonly roomObjects = inject(RoomObjectsService);
  private readonly util = inject(UtilService);

  private readonly cards = signal<readonly AssetCard[]>([]);
  private cardCount = 0;

  readonly pendingAssets = this.cards.asReadonly();

  async propose(args: ToolArguments): Promise<void> {
    const name = textOf(args['name']);
    const address_id = Number(args['address_id']);
    const [category, properties] = await Promise.all([
      this.resolveCategory(name, textOf(args['category'])),
      this.client.getAddresses().catch(() => []),
    ]);
    const id = this.cardCount++;
    const card: AssetCard = {
      id,
      categoryName: category?.name ?? (name || translate('Unknown asset')),
      addressName: buildAddressName(properties.find((property) => property.id === address_id)),
      iconUrl: category?.default_icon_url,
      args: { address_id, category_id: category?.id },
      corner: id % CORNERS,
    };
    this.cards.update((cards) => [...cards, card]);
  }

  /** Adds the asset. If this fails, the card stays. */
  async confirmAddAsset(card: AssetCard): Promise<void> {
    const { address_id, category_id } = card.args;
    try {
      if (category_id === undefined)
        throw new Error(
          translate('Could not find a matching category for "{name}".', { name: card.categoryName }),
        );
      await this.roomObjects.createManyRoomObjects({
        address_ids: [address_id],
        room_objects: [{ category_id }],
      });
      this.removeAssetCard(card);
    } catch (error) {
      this.util.showError(failureWith('Failed to add asset: {message}', error));
    }
  }

  rejectAddAsset(card: AssetCard): void {
    this.removeAssetCard(card);
    this.live.sendText(wrongDetection(card.categoryName));
  }

  removeAssetCard(card: AssetCard): void {
    this.cards.update((cards) => cards.filter((other) => other !== card));
  }

  private async resolveCategory(name: string, description: string): Promise<GenomeCategory | undefined> {
    try {
      const categories = await this.queries.fetch(this.catalogue.categories());
      const list = JSON.stringify(categories.map(({ id, name }) => ({ id, name })));
      const { result } = await this.llm.suggest<{ category_id: number }>({
        systemPrompt: MATCHER_PROMPT,
        prompt: `Asset: "${name}" (${description || 'no description'})\n\nAvailable categories:\n${list}`,
        responseSchema: MATCHER_SCHEMA,
      });
      return categories.find(({ id }) => id === result?.category_id);
    } catch (error) {
      console.error('[Gemini] LLM category resolution failed:', error);
      return undefined;
    }
  }
}
