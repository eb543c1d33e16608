import { helpArticle } from '~/core/environment/help-article';

interface AccountChangeText {
  title: string;
  btConfirm: string;
  description: string;
  postConfirmTitle: string;
  postConfirmDescription: string;
  additionalLinkText?: string;
  additionalLinkUrl?: string;
}

// Not translated: no screen shows these texts.
const TEXTS = new Map<string, AccountChangeText>(
  Object.entries({
    accountName: {
      title: 'Update Account Name',
      btConfirm: 'Update',
      description: 'Update your account name?',
      postConfirmTitle: 'Account name Updated',
      postConfirmDescription: 'Your account name were updated.',
    },
    accountType: {
      title: 'Update Account Type',
      btConfirm: 'Update',
      description: 'Update your account type preferences?',
      postConfirmTitle: 'Account Type Updated',
      postConfirmDescription: 'Your account type were updated.',
    },
    before_cleaning: {
      title: 'Update Billing?',
      btConfirm: 'Update',
      description: 'Update preferences to charge ahead for the next cleaning and save 10% on each cleaning?',
      postConfirmTitle: 'Billing Updated',
      postConfirmDescription: 'Your billing preferences were updated to charge ahead for the next cleaning.',
    },
    after_cleaning: {
      title: 'Update Billing?',
      btConfirm: 'Update',
      description:
        'Update your preferences to charge after your cleaning and pay 10% more for each cleaning?',
      postConfirmTitle: 'Billing Updated',
      postConfirmDescription: 'Your billing preferences were updated to charge after the cleaning.',
    },
    buyBundle: {
      title: 'Buy Bundle',
      btConfirm: 'Buy Bundle',
      description: [
        'Save $50 on VESK!',
        'Want to save money on your Home Cleanings?  Purchase $550 in VESK Credit for only $500.',
        'Try this risk-free - you can still cancel anytime and are eligible for our Satisfaction Guarantee.',
        'By Tapping "Buy Bundle" we will charge your card on file $500, and add $550 credit to your account.',
      ].join('\n\n'),
      postConfirmTitle: 'Bundle Purchased!',
      postConfirmDescription:
        'Your card was charged $500 and you received $550 credit ($50 savings).  You can view this credit in your billing history now.',
      additionalLinkText: 'Learn More',
      additionalLinkUrl: helpArticle('payment-methods-and-settings#bundles'),
    },
  }),
);

/** The question before a change of the account, and the message after it. */
export const confirmAccountChangeText = (kind: string): AccountChangeText | undefined => TEXTS.get(kind);
