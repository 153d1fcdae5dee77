/*
 * Lets a player choose the size of a bet in big blinds. The size itself belongs to the parent:
 * every control reports a new one through `onChange` and is drawn again from `sizeBB`. Presets,
 * steps and all-in are first brought within the limits, while the field keeps a draft of what is
 * typed and the bar turns the height of the pointer into a size. Local state covers just that
 * draft and whether the bar is open.
 */
import { Minus, Plus } from 'lucide-react';
import { type KeyboardEvent, type PointerEvent, useEffect, useRef, useState } from 'react';
import { takeKey } from '../../kit/keys';
import { classes } from '../../look';
import { useMediaQuery } from '../../look/useMediaQuery';
import { type SizeChoice, sizeText, within } from './answerButtons.view';
import { draggedSize, filledShare } from './betSize';

type BetSizeSliderProps = SizeChoice & { sizeBB: number; onChange: (sizeBB: number) => void };

/**
 * One press of a step button, and also how near a preset has to be to look chosen.
 */
const STEP_BB = 0.5;

/** The size of a bet: by a share of the pot, in steps, typed, or dragged on the bar that opens above the figure. */
export function BetSizeSlider({ presets, minBB, maxBB, sizeBB, onChange }: BetSizeSliderProps) {
  const isWide = useMediaQuery('(min-width: 640px)');
  const apply = (size: number) => onChange(within(size, minBB, maxBB));
  // Strictly less than a step: at 10bb a preset of 10.4 looks chosen and one of 10.5 does not. Two
  // presets that lie close together can both be lit.
  const isNear = (size: number) => Math.abs(size - sizeBB) < STEP_BB;
  // Made once and placed by width: in the row of presets on a narrow screen, after the step
  // buttons on a wide one.
  const allIn = (
    <SizeButton isChosen={isNear(maxBB)} onClick={() => apply(maxBB)}>
      All-in
    </SizeButton>
  );
  return (
    <fieldset
      aria-label="Bet size"
      className="flex flex-wrap items-center justify-center gap-1.5 max-sm:[&>div]:basis-full lg:max-xl:gap-1"
    >
      <div className="flex justify-center gap-1.5 max-sm:*:flex-1 lg:max-xl:gap-1">
        {presets.map(({ label, size }) => (
          <SizeButton key={label} isChosen={isNear(size)} onClick={() => apply(size)}>
            {label}
          </SizeButton>
        ))}
        {!isWide && allIn}
      </div>
      <StepButton icon={Minus} label="Smaller" onClick={() => apply(sizeBB - STEP_BB)} />
      <SizeField isTyped={isWide} minBB={Math.min(minBB, maxBB)} maxBB={maxBB} sizeBB={sizeBB} onChange={onChange} />
      <StepButton icon={Plus} label="Larger" onClick={() => apply(sizeBB + STEP_BB)} />
      {isWide && allIn}
    </fieldset>
  );
}

type SizeButtonProps = { isChosen: boolean; onClick: () => void; children: string };

const SizeButton = ({ isChosen, ...rest }: SizeButtonProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    className={classes(
      'type-small h-8 min-w-12 rounded-lg border px-2.5 font-medium transition lg:max-xl:min-w-9 lg:max-xl:px-1',
      isChosen
        ? 'border-white/30 bg-white/10 text-text'
        : 'border-line text-text-2 hover:bg-card-hover hover:text-text',
    )}
    {...rest}
  />
);

const StepButton = ({ icon: Icon, label, onClick }: { icon: typeof Plus; label: string; onClick: () => void }) => (
  <button
    type="button"
    aria-label={label}
    onClick={onClick}
    className="grid size-8 place-items-center rounded-lg text-text-2 transition hover:bg-card-hover hover:text-text"
  >
    <Icon size={16} strokeWidth={1.75} aria-hidden />
  </button>
);

type SizeFieldProps = {
  /** Otherwise a press only opens the bar, and no keyboard appears on the screen. */
  isTyped: boolean;
  minBB: number;
  maxBB: number;
  sizeBB: number;
  onChange: (sizeBB: number) => void;
};

/** A press elsewhere, or Tab. The bar lies over the player's cards. */
const LEAVING = ['mousedown', 'focusin'];

/**
 * The figure with its bar. Focus opens the bar, and a press on the field that already has focus
 * toggles it, because no new focus event would come.
 */
function SizeField({ isTyped, minBB, maxBB, sizeBB, onChange }: SizeFieldProps) {
  const [isOpen, setOpen] = useState(false);
  /** What is being typed. Null shows the size. */
  const [text, setText] = useState<string | null>(null);
  const frame = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLInputElement>(null);

  useEffect(() => {
    if (!isOpen) return;
    const closeOutside = ({ target }: Event) => frame.current!.contains(target as Node) || setOpen(false);
    // Passed as the options of the listeners, which read its `signal`, so one abort removes them
    // both.
    const opened = new AbortController();
    for (const name of LEAVING) document.addEventListener(name, closeOutside, opened);
    return () => opened.abort();
  }, [isOpen]);

  // Reports a size only while it is within the limits, and does not correct the text. With a
  // minimum of 2, the '1' of '12' is shown but not yet reported, so typing can go on.
  function type(typed: string) {
    setText(typed);
    const size = Number.parseFloat(typed);
    if (size >= minBB && size <= maxBB) onChange(size);
  }
  // Runs when the field loses focus. Only now is a size beyond the limits pulled back, and text
  // that is no number is dropped in favour of the last size.
  function commit() {
    const size = Number.parseFloat(text ?? '');
    if (!Number.isNaN(size)) onChange(within(size, minBB, maxBB));
    setText(null);
  }
  function onKeyDown(event: KeyboardEvent) {
    // Losing focus is what commits the text, so Enter needs no call of its own.
    if (event.key === 'Enter') field.current!.blur();
    // With the bar closed, Escape is left to whatever else listens for it.
    if (event.key === 'Enter' || (event.key === 'Escape' && isOpen)) {
      takeKey(event); // Escape closes the bar alone
      setOpen(false);
    }
  }

  return (
    <div ref={frame} className="relative basis-auto!">
      <label
        onMouseDown={() => document.activeElement === field.current && setOpen(!isOpen)}
        className="type-small flex h-8 w-20 cursor-text items-center rounded-lg border border-line-strong bg-card px-2 font-semibold focus-within:border-accent lg:max-xl:w-15 lg:max-xl:px-1"
      >
        <input
          ref={field}
          aria-label="Size in big blinds"
          inputMode={isTyped ? 'decimal' : 'none'}
          readOnly={!isTyped}
          value={text ?? sizeText(sizeBB)}
          onChange={event => type(event.target.value)}
          onFocus={event => {
            // What is typed next replaces the old figure instead of being added to it.
            event.target.select();
            setOpen(true);
          }}
          onBlur={commit}
          onKeyDown={onKeyDown}
          className="w-0 flex-1 bg-transparent text-right outline-none"
        />
        <span className="ml-1 font-normal text-text-2">bb</span>
      </label>
      {isOpen && <SizeBar minBB={minBB} maxBB={maxBB} sizeBB={sizeBB} onChange={onChange} />}
    </div>
  );
}

/**
 * Counted down because the first one is drawn at the top. The widths go from 85% there to 40% at
 * the bottom.
 */
const SEGMENTS = Array.from({ length: 16 }, (_, place) => 15 - place);

/** Drawn from the largest size down. It follows the pointer until that is let go, wherever it is by then. */
function SizeBar({ minBB, maxBB, sizeBB, onChange }: Omit<SizeFieldProps, 'isTyped'>) {
  // A segment lights up 3 points before its upper edge is reached. At 50% the lower eight are lit:
  // the eighth needs 47, the ninth 53.25.
  const filledPct = filledShare(sizeBB, minBB, maxBB) * 100;
  function drag({ currentTarget, clientY, pointerId, buttons }: PointerEvent<HTMLDivElement>) {
    // The pointer also moves over the bar with no button held, and that must not change the size.
    if (buttons === 0) return;
    const { top, height } = currentTarget.getBoundingClientRect();
    // A bar without height would mean a division by zero below.
    if (height === 0) return;
    // Keeps the moves coming to this element once the pointer has left it.
    currentTarget.setPointerCapture(pointerId);
    // `clientY` grows downwards while the sizes grow upwards, hence the reversal: a quarter of the
    // way down gives a share of 0.75. Past either end of the bar the share falls outside 0 to 1.
    onChange(draggedSize(1 - (clientY - top) / height, minBB, maxBB));
  }
  return (
    <div className="-translate-x-1/2 absolute bottom-full left-1/2 z-20 mb-1 w-24 rounded-xl border border-line-strong bg-raised-2 p-1.5 shadow-raised">
      <div
        className="flex cursor-ns-resize touch-none flex-col items-center gap-0.5 py-1"
        onPointerDown={drag}
        onPointerMove={drag}
      >
        {SEGMENTS.map(place => (
          <span
            key={place}
            className={classes(
              'pointer-events-none h-1 rounded-full',
              filledPct >= ((place + 1) / SEGMENTS.length) * 100 - 3 ? 'bg-accent' : 'bg-white/12',
            )}
            style={{ width: `${40 + place * 3}%` }}
          />
        ))}
      </div>
      <p className="flex justify-between text-[11px] text-text-2 leading-4">
        <span>{minBB}bb</span>
        <span>{Math.round(maxBB)}bb</span>
      </p>
    </div>
  );
}
