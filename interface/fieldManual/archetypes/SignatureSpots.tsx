/*
 * Shows where an archetype departs from the field, in one of two forms. If archetypeReadsOf knows
 * the name, its reads become tiles, the first one larger, with an optional note on bet sizes
 * below. Otherwise TopLines draws a bar list from coarser data, or a plain sentence when even that
 * is empty. The caller passes just a name and a colour and need not know which form appears.
 */
import {
  type ArchetypeRead,
  type ArchetypeReadSet,
  archetypeReadsOf,
  readActionHeadline,
} from '../../../insights/archetypes/archetypeReads';
import { archetypeTopLines } from '../../../insights/archetypes/archetypeTables';
import { signedWhole } from '../../../insights/pool/poolRead';
import { classes } from '../../look/classes';
import { faded, MANUAL_PALETTE } from '../../poolReads/palette';

type ArchetypeProps = { name: string; color: string };

/** The flops and lines on which a kind of player differs most from the others. */
export function SignatureSpots({ name, color }: ArchetypeProps) {
  const known = archetypeReadsOf(name);
  // Reads are missing for some names, and this is the normal way to the fallback, not an error.
  if (!known) return <TopLines name={name} color={color} />;
  const { nature, baseline_lean: lean, reads, size } = known;
  // The heading follows nature alone and the number follows lean alone, so the two must agree in
  // the data. A plus is written by hand for zero and above, as a number brings just its minus: 4
  // reads +4, and -3 stays -3.
  return (
    <div className="flex flex-col gap-3">
      <p className="flex flex-wrap items-baseline gap-x-3 font-semibold text-[15px]">
        {nature === 'disciplined' ? 'Folds more than the field overall' : 'Calls wider than the field overall'}
        <span
          className="font-mono text-[13px]"
          style={{ color: lean >= 0 ? MANUAL_PALETTE.green : MANUAL_PALETTE.gold }}
        >
          {lean >= 0 && '+'}
          {lean} pts avg
        </span>
      </p>
      <div className="grid gap-3 @3xl:grid-cols-2">
        {reads.map((read, place) => (
          <ReadTile key={read.title + read.context} read={read} color={color} isLead={place === 0} />
        ))}
      </div>
      {size && <SizingTell size={size} color={color} />}
    </div>
  );
}

/**
 * Colours by the kind of read, used for the edge, the headline and the delta of a tile. They are
 * separate from the accent of the archetype, which colours the swatches.
 */
const READ_COLORS = { attack: MANUAL_PALETTE.green, stick: MANUAL_PALETTE.gold };

/**
 * One read as a tile. The lead tile spans both columns and has larger type, so the order of the
 * reads decides which one stands out. A low confidence adds a line about the thin sample and
 * changes nothing else.
 */
function ReadTile({ read, color, isLead }: { read: ArchetypeRead; color: string; isLead: boolean }) {
  const readColor = READ_COLORS[read.kind];
  return (
    <article
      className={classes('rounded-xl border-l-[3px] bg-white/3 px-4', isLead ? 'py-4 @3xl:col-span-2' : 'py-3')}
      style={{ borderColor: faded(readColor, 50) }}
    >
      <h3 className="type-caption" style={{ color: readColor }}>
        {readActionHeadline(read)}
      </h3>
      <p className={classes('mt-1.5 flex items-center gap-2.5 font-semibold', isLead ? 'text-[18px]' : 'text-[15px]')}>
        <BoardTextureSwatches title={read.title} color={color} />
        <span className="truncate">{read.title}</span>
      </p>
      <p className="mt-1 text-[13px] text-text-2">
        <b className={classes('text-text', isLead ? 'text-[28px] leading-9' : 'text-[20px]')}>{read.fold}%</b> fold{' '}
        <b style={{ color: readColor }}>
          {read.delta >= 0 && '+'}
          {read.delta}
        </b>{' '}
        vs field
      </p>
      <p className="mt-1 text-[14px] leading-[22px]">{read.insight}</p>
      <p className="type-caption mt-1.5 text-text-2">{read.context}</p>
      {read.conf === 'low' && (
        <p className="mt-1 text-[12px] text-text-2 italic">thin sample · effect is large and consistent</p>
      )}
    </article>
  );
}

/**
 * Three colours that differ from each other, for boards where no two swatches should match; grey
 * is also the odd one out on two-tone and paired boards.
 */
const { teal, gold, grey } = MANUAL_PALETTE;

/**
 * Pictures the texture as three small cards, judged by the end of the title. A title ending in
 * "monotone" gives three equal swatches, "two-tone" or "paired" gives two equal and a grey one,
 * and any other ending gives three different ones. Rewording the titles in the data therefore
 * changes the picture without an error.
 */
function BoardTextureSwatches({ title, color }: { title: string; color: string }) {
  const isPaired = title.endsWith('paired');
  const colors = title.endsWith('monotone')
    ? [color, color, color]
    : isPaired || title.endsWith('two-tone')
      ? [color, color, grey]
      : [teal, gold, grey];
  // On a paired board the second swatch is pulled 8 pixels back. With a width of 10 and a gap of 3
  // it starts 5 pixels after the first and covers half of it, and the ring in the ground colour
  // keeps the two apart.
  return (
    <span className="flex shrink-0 gap-[3px] opacity-85" aria-hidden>
      {colors.map((swatch, place) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a colour may come three times, and they never change
          key={place}
          className="h-4 w-2.5 rounded-[2px]"
          style={{
            background: swatch,
            ...(isPaired && place === 1 && { marginLeft: -8, boxShadow: '0 0 0 1.5px var(--color-ground)' }),
          }}
        />
      ))}
    </span>
  );
}

/**
 * Rendered only when the set has a size entry, which is why the type excludes null and undefined
 * here.
 */
const SizingTell = ({ size, color }: { size: NonNullable<ArchetypeReadSet['size']>; color: string }) => (
  <div className="rounded-xl px-4 py-3" style={{ background: faded(color, 9) }}>
    <h3 className="type-caption" style={{ color }}>
      Sizing tell · {size.sensitive ? 'prices in' : 'size-numb'}
    </h3>
    <p className="mt-1 text-[14px] leading-[22px]">{size.insight}</p>
  </div>
);

/** For a kind of player that is too rare to know it on single flops. */
function TopLines({ name, color }: ArchetypeProps) {
  const lines = archetypeTopLines(name);
  if (lines.length === 0) {
    return (
      <p className="text-text-2">
        This type is rare enough that the board-by-board sample is still thin. Beat them with the fundamentals above —
        they show up too seldom to carry a stable texture tell.
      </p>
    );
  }
  // Bars are measured against the first line, not against 100. If it folds 60, its bar is full and
  // a line of 45 fills 75 percent. This counts on the first line having the highest fold, and the
  // floor of 1 prevents a division by zero.
  const scale = Math.max(1, lines[0]!.fold);
  // The street is not displayed, but it belongs in the key: the same label and pot may occur on
  // two streets.
  return (
    <ul className="flex flex-col gap-3">
      {lines.map(({ label, pot, street, fold, delta }) => (
        <li key={label + pot + street} className="flex items-center gap-4">
          <span className="w-28 text-[14px] leading-5">
            {label}
            <span className="type-caption block text-text-2">{pot}</span>
          </span>
          <span className="h-2.5 flex-1 rounded-full bg-white/6">
            <span
              className="block h-full rounded-full"
              style={{ width: `${(fold / scale) * 100}%`, background: color }}
            />
          </span>
          <b className="text-[18px]">{Math.round(fold)}%</b>
          <b
            className="w-10 text-right text-[13px]"
            style={{ color: delta >= 0 ? MANUAL_PALETTE.green : MANUAL_PALETTE.red }}
          >
            {signedWhole(delta)}
          </b>
        </li>
      ))}
    </ul>
  );
}
