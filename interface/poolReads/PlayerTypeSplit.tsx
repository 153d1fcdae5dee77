/*
 * Shows how far each kind of player folds from the field, as bars to the left and right of a
 * centre line. The spread arrives computed; this code rounds it for the sentences, scales the
 * deltas to a common width and picks side and colour by sign. The surrounding material changes the
 * wording and whether the icons are coloured, not the figures.
 */
import type { ArchetypeSpread } from '../../insights/archetypes/archetypeTables';
import { signedWhole } from '../../insights/pool/poolRead';
import { useLook } from './material';
import { ARCHETYPE_ICONS, MANUAL_PALETTE } from './palette';

/** With a smaller difference, a kind of player folds like the others. */
const NO_DIFFERENCE = 1.5;
/**
 * A bar starts in the middle and has 50% of the track on its side, so 44 leaves a margin at the
 * end.
 */
const LONGEST_BAR_PCT = 44;

/**
 * Who folds more than all of them together, and who less: to every bet of this kind on the street, whatever came before. On a single
 * line the field may fold more or less than that.
 */
export function PlayerTypeSplit({ spread: { field, spread, items } }: { spread: ArchetypeSpread }) {
  const { isPaper, more, less } = useLook();
  // Both are percentages already, unlike the fractions of a PoolRead: a field of 47.6 becomes 48.
  const [all, points] = [Math.round(field), Math.round(spread)];
  // Both sides share one scale, so a bar on the left can be compared with one on the right. With
  // +12 as the largest delta, it gets 44% and a delta of -6 gets 22%. The 1 also keeps the scale
  // finite for an empty list, where Math.max alone returns -Infinity.
  const scale = Math.max(1, ...items.map(({ delta }) => Math.abs(delta)));
  return (
    <div className="text-[13px] leading-5">
      {isPaper ? (
        <p>
          To all bets of this kind the field folds <b>{all}%</b>, but it splits {points} points wide by who you face.
        </p>
      ) : (
        <>
          <p className="font-semibold text-[15px]">Player type changes the read</p>
          <p className="text-(--read-soft)">
            {points}-point spread — to all bets of this kind the field folds {all}%, but it splits wide by who you face.
          </p>
        </>
      )}
      <ul className="mt-3 grid grid-cols-[auto_1fr_auto_auto] items-center gap-x-3 gap-y-1.5">
        {items.map(({ name, accent, fold, delta, reliable }) => {
          // The capital letter matters: JSX treats a lowercase tag as an HTML element.
          const Icon = ARCHETYPE_ICONS[name];
          // A delta of 1.4 is drawn as a neutral 4px mark on the centre line, though its number is
          // still printed. Exactly 1.5 already gets a bar.
          const isEven = Math.abs(delta) < NO_DIFFERENCE;
          // Undefined falls back to the neutral bar colour and leaves the number in the text
          // colour.
          const color = isEven ? undefined : delta >= 0 ? more : less;
          return (
            <li
              key={name}
              className="col-span-4 grid grid-cols-subgrid items-center"
              style={reliable ? undefined : { opacity: 0.6 }}
              title={reliable ? undefined : 'Few hands'}
            >
              <span className="flex items-center gap-2">
                <Icon
                  size={14}
                  strokeWidth={2}
                  style={isPaper ? undefined : { color: MANUAL_PALETTE[accent] }}
                  aria-hidden
                />
                {name}
              </span>
              <span className="relative h-2.5 border-(--read-line) border-b" aria-hidden>
                <span className="-top-0.5 absolute left-1/2 h-3.5 w-px bg-(--read-bar)" />
                <span
                  className="absolute inset-y-0 rounded-sm"
                  style={{
                    background: color ?? 'var(--read-bar)',
                    width: isEven ? 4 : `${(Math.abs(delta) / scale) * LONGEST_BAR_PCT}%`,
                    ...(isEven ? { left: 'calc(50% - 2px)' } : delta >= 0 ? { left: '50%' } : { right: '50%' }),
                  }}
                />
              </span>
              <b className="text-right">{Math.round(fold)}%</b>
              <span className="w-9 text-right font-semibold" style={{ color }}>
                {signedWhole(delta)}
              </span>
            </li>
          );
        })}
      </ul>
      <p className="mt-2 text-center font-mono text-(--read-soft) text-[11px]">
        ◂ stickier · field {all}% · folds more ▸
      </p>
    </div>
  );
}
