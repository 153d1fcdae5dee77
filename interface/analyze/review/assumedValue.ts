import type { ToldAssumption } from '../../../handHistory/told';

type Assumed = Pick<ToldAssumption, 'field' | 'label' | 'assumed'>;

export const unitOf = ({ field }: Pick<Assumed, 'field'>) => (field === 'effStackBB' ? 'bb' : '');

/** "Effective stack: 100bb". Some labels name the value themselves. */
export const assumptionText = ({ field, label, assumed }: Assumed) =>
  label.includes(String(assumed)) ? label : `${label}: ${assumed}${unitOf({ field })}`;
