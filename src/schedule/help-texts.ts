import { aroundLink } from '~/core/translation/around-link';
import { translate } from '~/core/translation/translation-service';

export interface HelpTextPiece {
  type: 'string' | 'br' | 'link';
  value: string;
  /** What a link does: it opens the help centre, or reports that the pro did not come. */
  action?: 'help' | 'no_show';
  homekeeperId?: number;
}

export interface HelpTexts {
  /** 1 for a job with one pro, 2 for a job with more. */
  hkNumber: 1 | 2;
  /** The texts by the time of reading. `before30m` is more than 30 minutes before the job. */
  data: Record<'before30m' | 'before' | 'during' | 'after', HelpTextPiece[]>;
}

interface NamedPro {
  id: number;
  first_name: string;
}

const BR: HelpTextPiece = { type: 'br', value: '' };
const text = (value: string): HelpTextPiece => ({ type: 'string', value });

/** Advice about a cleaning, in pieces to be shown in a row. */
export function getHelpText(pros: readonly NamedPro[]): HelpTexts[] {
  const [first] = pros;
  const name = { name: first?.first_name ?? '' };
  const ending = around(translate('You can also check our {link}for non time sensitive questions.'), {
    type: 'link',
    value: translate('help center'),
    action: 'help',
  });
  const privacy = text(
    translate(
      'To protect your privacy, we generate a temporary phone number for you to use for each cleaning.',
    ),
  );
  const call = translate(
    'Please contact {name} for time sensitive issues.  You can call / text {name} once it is within 30 minutes of the cleaning.',
    name,
  );
  const notResponding = translate(
    'Please contact {name} for time sensitive issues.  If {name} is not responding or did not show up {link}.',
    name,
  );
  const absent = translate('Please{link}if {name} did not show up for the cleaning.', name);
  const callThem = translate(
    'Please contact the Homekeepers for time sensitive issues.  You can call / text them once it is within 30 minutes of the cleaning.',
  );
  const contactThem = [
    text(translate('Please contact Homekeepers for time sensitive issues.')),
    BR,
    BR,
    ...ending,
  ];
  return [
    {
      hkNumber: 1,
      data: {
        before30m: [text(call), BR, privacy, BR, ...ending],
        before: [text(translate('Please contact {name} for time sensitive issues.', name)), BR, ...ending],
        during: [...noShow(notResponding, first?.id), ...ending],
        after: [...noShow(absent, first?.id), ...ending],
      },
    },
    {
      hkNumber: 2,
      data: {
        before30m: [text(callThem), BR, privacy, BR, ...ending],
        before: contactThem,
        during: contactThem,
        after: [...ending, BR, ...getHKListNotArrive(pros)],
      },
    },
  ];
}

export function getHKListNotArrive(pros: readonly NamedPro[]): HelpTextPiece[] {
  return pros.flatMap(({ id, first_name: name }) =>
    noShow(translate('If {name} did not show up for the cleaning please {link}.', { name }), id),
  );
}

export function getHKListNotResponding(pros: readonly NamedPro[]): HelpTextPiece[] {
  return pros.flatMap(({ first_name: name }) =>
    noShow(translate('If {name} is not responding or did not show up{link}.', { name })),
  );
}

function noShow(sentence: string, homekeeperId?: number): HelpTextPiece[] {
  const link: HelpTextPiece = {
    type: 'link',
    value: translate('click here'),
    action: 'no_show',
    homekeeperId,
  };
  return [...around(sentence, link), BR, BR];
}

function around(sentence: string, link: HelpTextPiece): HelpTextPiece[] {
  const { before, after } = aroundLink(sentence);
  return [text(before), link, text(after)];
}
