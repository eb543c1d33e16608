import { environment } from '~/core/environment/environment';
import { formatKey } from '~/core/format/format-key';
import { findLinks } from '~/ui-kit/elements/text/linkify-text';
import { webUrl } from '../attachments/file-kinds';
import { ADD_PAYMENT_METHOD, type SharedLinks } from './shared-link';

/** A kind of link to a screen of the platform. */
export interface ActionLinkPattern {
  key: 'my-pro' | 'shared-link' | 'claim-job';
  pattern: RegExp;
  /** The pattern's group is the uuid of a shared link. */
  uuidPattern?: RegExp;
  label: string;
  iconSvg: string;
}

const SHARED_LINK = /\/shared-link\/([a-f\d-]+)/;

// Not translated: a drawing.
const icon = (path: string) =>
  `<svg width="14" height="14" viewBox="0 0 512 512" fill="none" stroke="currentColor" stroke-width="32" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true"><path d="${path}"/></svg>`;

// Not translated: drawings.
const DRAWINGS = {
  person: 'M168 144a88 88 0 1 0 176 0a88 88 0 1 0-176 0M64 456c16-96 96-152 192-152s176 56 192 152z',
  leaving: 'M384 240v192H80V128h192M336 64h112v112M224 288 440 72',
  briefcase: 'M48 144h416v288H48zM160 144V80h192v64M48 256h416',
};

/** The kinds of links. If an address matches several, the first one counts. */
export const ACTION_LINK_PATTERNS: readonly ActionLinkPattern[] = [
  { key: 'my-pro', pattern: /\/my-pro\/\d+/, label: 'View Pro', iconSvg: icon(DRAWINGS.person) },
  {
    key: 'shared-link',
    pattern: SHARED_LINK,
    uuidPattern: SHARED_LINK,
    label: 'Open Link',
    iconSvg: icon(DRAWINGS.leaving),
  },
  { key: 'claim-job', pattern: /\/claim-job\/\d+/, label: 'View Job', iconSvg: icon(DRAWINGS.briefcase) },
];

export const SHARED_LINK_ACTION_LABELS = new Map([[ADD_PAYMENT_METHOD, 'Add Payment Method']]);

/** A type without a label of its own is written out: "not_found" reads "Not Found". */
export function getActionTypeLabel(actionType: string): string {
  return SHARED_LINK_ACTION_LABELS.get(actionType) ?? formatKey(actionType);
}

/** The kind of link that an address is. Anybody can write a message, so only the platform's own hosts count. */
export function actionLinkOf(address: string): ActionLinkPattern | undefined {
  return isOfPlatform(address)
    ? ACTION_LINK_PATTERNS.find(({ pattern }) => pattern.test(address))
    : undefined;
}

/** The uuids of the platform's shared links in a plain text, in their order. */
export function sharedLinkUuids(text: string | null | undefined): string[] {
  return findLinks(text ?? '')
    .filter(({ scheme, label }) => isOfPlatform(scheme + label))
    .flatMap(({ label }) => SHARED_LINK.exec(label)?.[1] ?? []);
}

/** The uuid of the link that the card form answers. Only the first shared link of the text counts. */
export function extractPaymentLinkUuid(text: string | null | undefined, cache?: SharedLinks | null) {
  const [uuid] = sharedLinkUuids(text);
  return uuid && isAnsweredInPlace(uuid, cache) ? uuid : null;
}

/** Whether the card form answers this link: the link asks for a card, or has not been read yet. */
export function isAnsweredInPlace(uuid: string, cache?: SharedLinks | null): boolean {
  const action = cache?.get(uuid)?.shared_link_data;
  return !action || (!action.expired && action.action_type === ADD_PAYMENT_METHOD);
}

function isOfPlatform(address: string): boolean {
  const { customer_portal, pros_url, platform_hosts } = environment;
  const hosts = [
    location.host,
    ...[customer_portal, pros_url].map((own) => webUrl(own)?.host),
    ...platform_hosts.split(',').map((host) => host.trim().toLowerCase()),
  ];
  const host = webUrl(address)?.host;
  return !!host && hosts.includes(host);
}
