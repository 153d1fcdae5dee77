/*
 * Shows small pieces of a read in one box: an icon for each range bucket, claim lines with dotted
 * words, combo chips and the toggle for more hand types. One tooltip serves all the claim lines:
 * the hook gets the evidence, its bind goes to each line, and its node is rendered once at the end
 * of the box. The toggle's state decides whether the third line is there.
 */
import { useState } from 'react';
import { BucketRoleIcon } from '../../../interface/reads/BucketRoleIcon';
import { ComboPipsChip } from '../../../interface/reads/CardTokens';
import { ClaimLine } from '../../../interface/reads/ClaimLine';
import { MoreHandTypesToggle } from '../../../interface/reads/ReadPanel';
import { useEvidenceTooltip } from '../../../interface/reads/useEvidenceTooltip';
import { RANGE_BUCKETS } from '../../../poker/rangeBuckets';
import { splitClaimLinks } from '../../../reads/copy/copy';
import type { EvidenceEntry } from '../../../reads/outlook/evidence';
import { Box } from '../examples/Box';

const PRICE: EvidenceEntry = {
  title: 'The price',
  text: 'The call needs 28%; you have more than that. MDF is 60%.',
  grade: 'exact',
  field: 'decision_math{required_equity,equity_vs_live_range,mdf}',
};
/**
 * The key is what stands in round brackets in the claims below: "(price)" leads to this entry,
 * while "(unknown)" has none here.
 */
const EVIDENCE = new Map([['price', PRICE]]);

/** Point at a dotted word, or come to it with Tab. One of them has nothing behind it, and one can go. */
export function Scene() {
  const { bind, tipNode } = useEvidenceTooltip(EVIDENCE, { dev: true });
  // The line "The same price" comes with the toggle and goes with it, so a word that has a tooltip
  // can leave the page while the hook lives on.
  const [all, setAll] = useState(false);
  return (
    <Box name="Pieces of a read">
      <ul className="type-small flex flex-wrap gap-x-4 gap-y-1">
        {RANGE_BUCKETS.map(({ key, label }) => (
          <li key={key} className="flex items-center gap-1.5">
            <BucketRoleIcon role={key} />
            {label}
          </li>
        ))}
      </ul>
      <div className="mt-4 grid gap-3">
        <ClaimLine label="price" parts={splitClaimLinks('[Need 28% · you have 41%](price)')} bind={bind} />
        <ClaimLine label="silent" parts={splitClaimLinks('AsKd calls where [your hand](unknown) folds.')} bind={bind} />
        {all && <ClaimLine label="goes" parts={splitClaimLinks('[The same price](price)')} bind={bind} />}
      </div>
      <p className="mt-4 flex items-center gap-2">
        <ComboPipsChip combo="AhKd" />
        <ComboPipsChip combo="7s7c" />
        <MoreHandTypesToggle all={all} setAll={setAll} n={2} />
      </p>
      {tipNode}
    </Box>
  );
}
