import { emphasizedRuns } from './narrative';

const LOOKS = {
  plain: '',
  pct: 'font-medium text-text',
  won: 'font-medium font-mono text-[#19A84E]',
  lost: 'font-medium font-mono text-[#E8503B]',
};

/** A sentence whose figures stand out. */
export const Emphasized = ({ text }: { text: string }) =>
  emphasizedRuns(text).map(({ text, kind }, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the runs of a text never change places
    <span key={place} className={LOOKS[kind]}>
      {text}
    </span>
  ));
