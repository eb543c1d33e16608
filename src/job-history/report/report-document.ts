import { isInspection } from '~/checklists/shared/job-to-dos';
import { LOCATION_UNAVAILABLE } from '~/checklists/shared/media-metadata';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { formatCents } from '~/core/format/v-currency-pipe';
import { picture } from '~/ui-kit/elements/image/picture';
import { AbbrLastNamePipe } from '~/ui-kit/layout/pipes/abbr-last-name-pipe';
import { shortName } from '~/ui-kit/layout/pipes/short-name-pipe';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { type Content, Markup, markup } from './markup';
import type {
  PastJobReportData,
  ReportCaption,
  ReportEntry,
  ReportMedia,
  ReportOption,
  ReportToDo,
  StreetAddress,
} from './past-job-report-data';
import { REPORT_STYLES } from './report-styles';

/** What the report needs from the application that shows it. */
export interface ReportSetting {
  /** Where the application's files lie. */
  base: string;
  /** The application's `@font-face` rules. */
  fonts: string;
  /** False in the phone app, which has no print dialog. */
  canPrint: boolean;
}

const DIVIDER = markup`<hr>`;

/**
 * The report of a past job as a document of its own. It contains no script: the code that shows it makes its button
 * print.
 */
export function buildPrintableContent(
  data: PastJobReportData,
  { base, fonts, canPrint }: ReportSetting,
): string {
  return markup`<!doctype html>
<html lang="en">
<head>
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width, initial-scale=1">
  <title>Past Job PDF</title>
  <base href="${base}">
  <link rel="icon" href="assets/img/logo-white.svg">
  <style>${new Markup(fonts + REPORT_STYLES)}</style>
</head>
<body>
  <header>
    <img class="logo" src="assets/img/vesk-logo.svg#light" alt="VESK" width="200">
    ${canPrint && markup`<button type="button">Export to PDF</button>`}
    <h1>Past Job</h1>
  </header>
  ${DIVIDER}
  ${buildGeneralContent(data)}
  ${buildHomekeepersContent(data)}
  ${buildActivitiesContent(data)}
  ${buildMessagesContent(data)}
  ${buildBeforeAfterContent(data.beforePhotos, data)}
  ${buildToDosContent(data)}
  ${buildBeforeAfterContent(data.afterPhotos, data)}
  ${buildMapContent(data)}
</body>
</html>`.text;
}

function buildGeneralContent(data: PastJobReportData): Content {
  const { job: inner, booking, date, start_time } = data.job ?? {};
  const service = inner?.service_type_details?.name || booking?.bookable_service?.name || '';
  const day = formatDateTime(date || inner?.date, 'ddd MMM d');
  const time = formatDateTime(start_time || inner?.start_time, 'h:mma');
  return markup`<h2>General Job Info:</h2>
    <p>${serviceTitle(service)} - ${day} ${time}</p>
    <p>${addressText(data, 'address1', 'address2')}</p>`;
}

function buildHomekeepersContent(data: PastJobReportData): Content {
  const { job, proReportedDuration: reported, fromStartDuration: measured } = data;
  if (!job?.homekeepers?.length)
    return markup`<h2>This job was cancelled. Talk to your pro for more info.</h2>`;
  const pros = job.homekeepers.map(
    ({ name, phone }) =>
      markup`<p>${new AbbrLastNamePipe().transform(name)}</p><p>${new TelephonePipe().transform(phone)}</p>`,
  );
  return markup`<h2>Pro:</h2>${pros}
    <h2>Job Duration:${!reported && !measured && markup` N/A`}</h2>
    ${reported && markup`<p>Reported by Pro: ${reported}</p>`}
    ${measured && markup`<p>Using Realtime Updates: ${measured}</p>`}
    ${DIVIDER}
    ${buildBalanceContent(data)}`;
}

function buildBalanceContent(data: PastJobReportData): Content {
  return data.job?.is_private ? balances(data) : [billingBreakdown(data), paymentBreakdown(data)];
}

const balances = ({ bills = [], pro }: PastJobReportData): Content =>
  bills.map(({ amount, amount_due, full_paid }) => {
    const line = full_paid
      ? markup`You paid a ${formatCents(amount)} bill for this bill.`
      : markup`${pro?.homekeeper.first_name} sent you a ${formatCents(amount_due)} bill for this job`;
    return markup`<h2>Balance: (${formatCents(-amount_due)})</h2><p>${line}</p>${DIVIDER}`;
  });

function billingBreakdown(data: PastJobReportData): Content {
  const { billingInfo, tips = [], parkingReimbursements = [], totalTipsValue } = data;
  const cost = billingInfo?.amountUsedSum;
  if (cost === undefined) return totalTipsValue === undefined && DIVIDER;
  return markup`<h2>Billing Breakdown:</h2>
    <p>What you were billed for this</p>
    <p><b>${formatCents(cost)}</b> Cost${costRemark(data)}</p>
    ${tips.map(({ amount, proName }) => markup`<p><b>+ ${formatCents(amount)}</b> Tip${forPro(proName)}</p>`)}
    ${parkingReimbursements.map(
      ({ amount, proName }) =>
        markup`<p><b>+ ${formatCents(amount)}</b> Parking Reimbursement${forPro(proName)}</p>`,
    )}
    <p><b>${formatCents(cost + (totalTipsValue ?? 0))} Total</b></p>`;
}

/** A public link shows a tip without its pro. */
function forPro(name: string | undefined): Content {
  return name && markup` for ${shortName(name)}`;
}

function costRemark({ billingInfo, job }: PastJobReportData): Content {
  if (billingInfo?.full_paid) return markup` (paid in full)`;
  if (job?.job?.state === 'cancelled') return markup` (cancellation fee)`;
  return job?.job?.state === 'incomplete' && markup` (paid in half)`;
}

function paymentBreakdown({ billingInfo, timezone }: PastJobReportData): Content {
  const charges = billingInfo?.details?.map(
    ({ amount_used, amount, date }) =>
      markup`<p>${formatCents(amount_used)} of ${formatCents(amount)} charge on ${formatDateTime(date, 'MMM d', timezone)}</p>`,
  );
  return markup`<h2>Payment Breakdown:</h2><p>What you already paid for this.</p>${charges}${DIVIDER}`;
}

function buildActivitiesContent({ activities = [] }: PastJobReportData): Content {
  const updates = activities
    .flatMap(({ updates }) => updates)
    .filter(({ type }) => type === 'cleaning_update');
  return activities.length > 0 && markup`<h2>Updates:</h2>${updates.map(entry)}${DIVIDER}`;
}

function buildMessagesContent({ messages = [] }: PastJobReportData): Content {
  const entries = messages.map((message) => [
    entry(message),
    message.content?.files?.map((file) => figure(file)),
  ]);
  return messages.length > 0 && markup`<h2>Messages:</h2>${entries}${DIVIDER}`;
}

function entry({ sent_at, data, content }: ReportEntry): Content {
  return markup`<p class="entry"><b>${dateAndTime(sent_at, 'local')}</b><br>${data?.text || content?.text}</p>`;
}

function buildBeforeAfterContent(
  medias: readonly ReportMedia[] | undefined,
  data: PastJobReportData,
): Content {
  const photos = medias?.filter(({ media_format }) => media_format !== 'video') ?? [];
  if (!photos[0]) return null;
  return markup`<h2>${photos[0].category === 'before_job' ? markup`Before` : markup`After`} Photos:</h2>
    ${photos.map(({ media_url, metadata }) => figure(media_url, caption(metadata, data)))}${DIVIDER}`;
}

function buildToDosContent(data: PastJobReportData): Content {
  const rooms = data.rooms?.map(
    ({ name, icon: roomIcon, todos }) =>
      markup`<h3 class="row">${roomIcon && icon(`assets/img/icons/rooms/${roomIcon}.svg`)}${name}</h3>
        ${todos?.map((toDo) => [toDoRow(toDo), toDo.options?.map((option) => answer(option, data))])}`,
  );
  return !!rooms?.length && markup`<h2>To-Do List:</h2>${rooms}${DIVIDER}`;
}

function toDoRow({ title, performance, customer_performance }: ReportToDo): Content {
  if (isInspection({ title })) return null;
  const mark = customer_performance || performance;
  const status =
    mark === 'performed'
      ? icon('assets/svg/checkmark-circle-outline.svg', markup`Done`)
      : icon('assets/svg/close-circle-outline.svg', markup`Not Done`);
  return markup`<p class="row">${status}<span>${title}${!mark && markup`<b> (Not marked)</b>`}</span></p>`;
}

function answer(option: ReportOption, data: PastJobReportData): Content {
  const { name, notes, customer_value, value, json_value, jsonValues = [] } = option;
  const type = option.value_type ?? '';
  const label = markup`${name}${notes && markup`: ${notes}`}`;
  // Paper plays no video, so only its label and caption are shown.
  const isVideo = type.includes('video');
  if (isVideo || type.includes('photo')) {
    const files = jsonValues.map((file) => figure(isVideo ? null : file.value, caption(file.metadata, data)));
    return markup`<div class="option"><p>${label}${!files.length && markup`<br>No photo taken by pro`}</p>${files}</div>`;
  }
  const input = inputText(customer_value ?? (value || json_value));
  const inputLine = input ? markup`Input: ${input}` : markup`No value added by pro`;
  return markup`<p class="option">${label}<br>${inputLine}</p>`;
}

function inputText(input: ReportOption['json_value']): string {
  return [input ?? []].flat().join(', ');
}

function buildMapContent({ map }: PastJobReportData): Content {
  if (!map) return null;
  const shown = map.image
    ? markup`<figure><img src="${map.image}" alt="Map"></figure>`
    : markup`<figure class="no-map">Map preview unavailable. Try accessing the map on the web.</figure>`;
  return markup`<h2>Map:</h2>${shown}`;
}

function figure(address: string | null, text?: Content): Content {
  return markup`<figure>${address && markup`<img src="${address}" alt="">`}${text}</figure>`;
}

function caption(metadata: ReportCaption | null | undefined, data: PastJobReportData): Content {
  const { location, displayDate } = metadata ?? {};
  if (!location && !displayDate) return null;
  const place =
    location === LOCATION_UNAVAILABLE ? addressText(data, 'address1', 'address2', 'city', 'zip') : location;
  return markup`<figcaption>
    ${location && markup`<p>Location: ${place}</p>`}
    ${displayDate && markup`<p>Timestamp: ${dateAndTime(displayDate)}</p>`}
  </figcaption>`;
}

function icon(src: string, label?: Content): Content {
  return markup`<img src="${picture(src).url}" alt="${label}">`;
}

function dateAndTime(date: string | undefined, zone?: string): string {
  return `${formatDateTime(date, 'ddd MMM d', zone)} ${formatDateTime(date, 'h:mma', zone)}`;
}

function addressText({ address, job }: PastJobReportData, ...parts: (keyof StreetAddress)[]): string {
  return parts.map((part) => address?.[part] || job?.job?.[part] || '').join(' ');
}
