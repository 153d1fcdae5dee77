/*
 * Shows what the villain does against one of the hero's actions, with tabs to change the action
 * and a bar that splits his range into tiers. The parent holds the chosen place and gets a new one
 * through onLens, while the tier under the pointer is local state. The place selects a response,
 * tierResponses cuts it into tiers, and each tier becomes a TierSegment with its own floating
 * card. Segments are bound under tierClaim keys, the same keys under which useRangeStory files
 * their hands.
 */
import { useMemo, useState } from 'react';
import { actionWords, inThirdPerson } from '../../../poker/actionCodes';
import { formatPctShort as pct } from '../../../poker/numberFormats';
import {
  firstResponse,
  RESPONSE_ACTIONS,
  responseActionColor,
  responseHeadline,
  responseVerb,
  type TierResponse,
  tierResponses,
} from '../../../reads/wholeRange/responses';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import { classes } from '../../look';
import { FloatingCard } from '../../pieces/FloatingCard';
import { LensTabs } from '../LensTabs';
import { ReadPanel } from '../ReadPanel';
import type { BindClaim } from '../useEvidenceTooltip';

type HowHeRespondsProps = {
  nodeRead: NodeRead;
  seat: string;
  villainSeat: string;
  /** The action that is answered, which stands for its place in the list. */
  lens: number | null;
  /**
   * Gets an index into nodeRead.responses, not a label. The tabs work with labels, so the index is
   * searched by label and the first match wins: labels must be unique within the list.
   */
  onLens: (place: number) => void;
  bind: BindClaim;
};

/** How his range answers each line. */
export function HowHeResponds({ nodeRead, seat, villainSeat, lens, onLens, bind }: HowHeRespondsProps) {
  const { responses } = nodeRead;
  // Compared with null because 0 is a valid place. A null lens, or one beyond the end of this
  // read's list, falls back to firstResponse.
  const place = lens !== null && responses[lens] ? lens : firstResponse(nodeRead);
  const response = responses[place];
  // A missing response gives an empty list here, since the hook has to run before the early return
  // below.
  const tiers = useMemo(() => (response ? tierResponses(nodeRead, response) : []), [nodeRead, response]);
  // The tier under the pointer. While it is null no segment fades, otherwise all but this one do.
  const [pointed, setPointed] = useState<string | null>(null);
  // Has to stay below the hooks, which React needs in the same order on each render.
  if (!response) return null;
  const { head, aside } = responseHeadline(response);
  return (
    <ReadPanel className="space-y-3">
      <header className="flex flex-wrap items-baseline justify-between gap-x-3">
        <h3 className="font-semibold text-[14px]">How {villainSeat} responds</h3>
        <p className="type-small text-text-2">
          {seat} takes it {pct(response.heroFreq)}
        </p>
      </header>
      <LensTabs
        label="Line"
        value={response.label}
        onChange={label => onLens(responses.findIndex(one => one.label === label))}
        lenses={responses.map(({ label }) => ({ value: label, label: `${seat} ${inThirdPerson(actionWords(label))}` }))}
      />
      <p className="flex flex-wrap items-baseline justify-between gap-x-3">
        <b className="font-semibold text-[15px]">{head}</b>
        <span className="type-caption text-text-2">{aside}</span>
      </p>
      <div className="flex h-[18px] gap-0.5">
        {tiers.map(tier => (
          <TierSegment
            key={tier.tier}
            tier={tier}
            isFaded={pointed !== null && pointed !== tier.tier}
            onPoint={isOn => setPointed(isOn ? tier.tier : null)}
            bind={bind}
          />
        ))}
      </div>
      <ul className="type-small flex flex-wrap gap-x-4 text-text-2">
        {RESPONSE_ACTIONS[response.kind].map(action => (
          <li key={action} className="flex items-center gap-1.5">
            <span
              aria-hidden
              className="size-2 rounded-xs"
              style={{ background: responseActionColor(action, 'rgba(255,255,255,0.55)') }}
            />
            {responseVerb(action)}
          </li>
        ))}
      </ul>
    </ReadPanel>
  );
}

type TierSegmentProps = {
  tier: TierResponse;
  isFaded: boolean;
  /**
   * Called with true when the pointer comes over the segment and false when it goes out. Moving
   * between two answers inside it fires out and then over, so the segment ends up pointed again.
   */
  onPoint: (isOn: boolean) => void;
  bind: BindClaim;
};

function TierSegment({ tier, isFaded, onPoint, bind }: TierSegmentProps) {
  // This share is the tier's part of the range; inside both answer loops the name means the
  // answer's part instead. As flexGrow it is multiplied by 1000, because grow factors that sum to
  // less than 1 leave space empty: 0.2 and 0.3 would fill half of the free width, 200 and 300 fill
  // it all at 2 to 3.
  const { label, share, answers, phrase } = tier;
  return (
    <FloatingCard
      isUntouchable
      openAfterMs={0}
      className="w-[180px] p-3"
      content={
        <div className="type-small">
          <p className="type-caption text-text-2">{label}</p>
          {phrase && <p>{phrase}</p>}
          <p className="text-text-2">{pct(share)} of the range</p>
          {answers.map(({ action, verb, share }) => (
            <p key={action} className="flex justify-between">
              {verb} <b className="font-study">{pct(share)}</b>
            </p>
          ))}
        </div>
      }
    >
      <button
        type="button"
        aria-label={`${label}: ${phrase}`}
        {...bind(tierClaim(tier.tier))}
        onPointerOver={() => onPoint(true)}
        onPointerOut={() => onPoint(false)}
        className={classes(
          'flex min-w-3.5 gap-px overflow-hidden rounded-xs transition-opacity duration-200',
          isFaded && 'opacity-30',
        )}
        style={{ flexGrow: share * 1000, flexBasis: 0 }}
      >
        {answers.map(({ action, share, fill }) => (
          <span key={action} className="h-full min-w-0.5" style={{ flexGrow: share, background: fill }} />
        ))}
      </button>
    </FloatingCard>
  );
}

/**
 * Shared with useRangeStory, which looks up a segment's hands by this key. The prefix keeps it
 * apart from the "read-" and "class-" claims in the same lookup.
 */
export const tierClaim = (tier: string) => `tier-${tier}`;
