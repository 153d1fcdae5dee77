/*
 * Shows the chips of two hands: one whose info is overridden after the spread, and a sparse one,
 * with an unusual pot type, laid out inline.
 */
import { HandInfoChips } from '../../../interface/table';
import { handOfNine } from '../examples/hands';

export const Scene = () => (
  <>
    <HandInfoChips
      handInfo={{ ...handOfNine.info, potType: '3BP', sb: 0.25, bb: 0.5, isHeroAllIn: true, isHero4B: true }}
    />
    <HandInfoChips handInfo={{ potType: 'weird', sb: 100, bb: 200, isTournament: true }} inline />
  </>
);
