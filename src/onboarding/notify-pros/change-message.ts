import { environment } from '~/core/environment/environment';
import { translate } from '~/core/translation/translation-service';

export interface UsedFeatures {
  useTodos: boolean;
  useInvoicing: boolean;
  useTimeTracking: boolean;
  sendingRequests: boolean;
}

/** Tells pros that the account now works with the platform, and what changes for them. */
export function changeMessage(
  name: string,
  business: string,
  number: string | undefined,
  used: UsedFeatures,
): string {
  const email = environment.concierge_email;
  const lines = [
    translate("Hi, it's {name} from {business}.", { name, business }),
    '',
    ...(number
      ? [
          translate('📱 This is my new number: {number} - please use this for all communication.', {
            number,
          }),
          '',
        ]
      : []),
    translate("I'm using VESK's software to help me manage things here."),
    '',
    translate('It should mean small changes for you:'),
    used.useTodos && translate('✅ Checklist required for each job'),
    used.useTimeTracking && translate('⏱️ Time tracking in app'),
    used.useInvoicing && translate('💳 Payments/invoices tracked (direct deposit available)'),
    used.sendingRequests && translate('📨 Job requests sent your way (choose SMS, Phone, or App)'),
    translate('👀 View all jobs in one place'),
    '',
    translate('Nothing to worry about:'),
    translate('✓ Pay stays the same'),
    translate('✓ No app required'),
    email
      ? translate('✓ VESK is now extra help ({email})', { email })
      : translate('✓ VESK is now extra help'),
    '',
    translate('Next steps:'),
    translate('📆 Keep doing any scheduled jobs.'),
    translate('👍 Accept new job requests that come in.'),
  ];
  return lines.filter((line) => line !== false).join('\n');
}
