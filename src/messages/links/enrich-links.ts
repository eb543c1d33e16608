import { translate } from '~/core/translation/translation-service';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { actionLinkOf, getActionTypeLabel, isAnsweredInPlace } from '../shared/links/action-links';
import type { SharedAction, SharedLinks } from '../shared/links/shared-link';

const ANCHOR = /<a\s+href="([^"]*)"[^>]*>[^<]*<\/a>/g;

/**
 * Turns the links to the platform's screens into small buttons, and removes links that the card form answers. The
 * markup must come from `linkifyText`, which has escaped everything else: the result is shown unchecked.
 */
export function enrichLinks(
  markup: string | null | undefined,
  cache?: SharedLinks | null,
  { keepsPaymentLinks = false } = {},
): string {
  return (markup ?? '').replace(ANCHOR, (anchor, address: string) => {
    const kind = actionLinkOf(address);
    if (!kind) return anchor;
    const uuid = kind.uuidPattern?.exec(address)?.[1];
    if (uuid && !keepsPaymentLinks && isAnsweredInPlace(uuid, cache)) return '';

    const action = uuid ? cache?.get(uuid)?.shared_link_data : undefined;
    const label = action?.action_type ? labelOf(action) : translate(kind.label);
    const text = escapeHtml(action?.expired ? translate('{label} (Expired)', { label }) : label);
    // Not translated: markup.
    const content = `<span class="action-link-icon">${kind.iconSvg}</span><span class="action-link-label">${text}</span>`;
    // Not translated: markup.
    return action?.expired
      ? `<span class="action-link action-link-inactive">${content}</span>`
      : `<a href="${address}" target="_blank" rel="noopener noreferrer" class="action-link">${content}</a>`;
  });
}

function labelOf({ action_type, customer }: SharedAction): string {
  const action = translate(getActionTypeLabel(action_type));
  return customer?.first_name
    ? translate('{action} for {name}', { action, name: customer.first_name })
    : action;
}
