import { emphasizedRuns } from './narrative';

const LOOKS = {
  dark: {
    plain: '',
    pct: 'font-medium text-text',
    won: 'font-medium font-mono text-[#19A84E]',
    lost: 'font-medium font-mono text-[#E8503B]',
  },
  paper: { plain: '', pct: 'font-bold', won: 'font-bold text-green-ink', lost: 'font-bold text-stamp' },
};

/** A sentence whose figures stand out. */
export const Emphasized = ({ text, material = 'dark' }: { text: string; material?: keyof typeof LOOKS }) =>
  emphasizedRuns(text).map(({ text, kind }, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the runs of a text never change places
    <span key={place} className={LOOKS[material][kind]}>
      {text}
    </span>
  ));
