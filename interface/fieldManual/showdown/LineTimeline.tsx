/*
 * Lists the actions of a showdown line street by street, each with the position of whoever acted
 * and the player's own steps set off in colour. The line is split by streetSequences, which is
 * also told whether the player is out of position. Its result is read by index against STREETS, so
 * both must run in the same street order.
 */
import type { ExampleSpot } from '../../../insights/pool/poolRead';
import { STREETS, streetSequences, titleCaseWords } from '../../poolReads/lineSteps';

/** Who did what on each street of an opponent's line. */
export function LineTimeline({ spot, line }: { spot: ExampleSpot; line: string }) {
  // The positions serve only as names. Which of the two stands before an action is decided by the
  // isHero flag of that action.
  const { heroPosition, villainPosition, heroPositionRelative } = spot;
  return (
    <div>
      <h4 className="type-caption mb-2 text-text-2">Villain's line · you defend</h4>
      <dl className="grid grid-cols-[auto_1fr] gap-x-4 gap-y-1 text-[13px] leading-5">
        {streetSequences({ line }, heroPositionRelative === 'oop').map((actions, place) => (
          <div key={STREETS[place]} className="col-span-2 grid grid-cols-subgrid">
            <dt className="type-caption pt-0.5 text-text-2">{STREETS[place]}</dt>
            <dd>
              {actions.map(({ isHero, words }, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: the same words may come twice, and never change
                <span key={index} className={isHero ? 'font-semibold' : 'text-text-2'}>
                  {index > 0 && <span className="mx-1.5 text-text-3">›</span>}
                  <span className={isHero ? 'text-accent' : undefined}>{isHero ? heroPosition : villainPosition}</span>{' '}
                  {titleCaseWords(words)}
                </span>
              ))}
            </dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
