/*
 * Shows the steps from import to result, then two buttons to begin with and a card with a few
 * shortcuts. The steps are filtered by the screens that are there, and their count and numbers are
 * taken after that. It holds no state: the caller decides what an import and the full list of
 * shortcuts do, and only the way to the settings is its own.
 */
import { ArrowRight, Upload } from 'lucide-react';
import { motion } from 'motion/react';
import { useNavigate } from 'react-router';
import { useHasScreen } from '../kit/screens';
import { arriving } from '../look/motion';
import { Button } from '../pieces/Button';
import { Card } from '../pieces/Card';
import { KeyCaps } from '../pieces/KeyCaps';
import { SectionHeading } from '../pieces/SectionHeading';
import { HOW_IT_WORKS_STEPS, SHORTCUT_HINTS } from './walkthrough';

/**
 * The place in the list is the number of steps, so 3 gives 'Three'. More than four steps need more
 * words here, or the sentence below begins without one.
 */
const COUNTS = ['No', 'One', 'Two', 'Three', 'Four'];

/** Tells a new player what happens by itself, and which keys to know. */
export function HowItWorks({ onImport, onShowShortcuts }: { onImport: () => void; onShowShortcuts: () => void }) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  // A step without a path belongs to no screen and is always shown.
  const isThere = ({ path }: { path?: string }) => !path || hasScreen(path);
  // If one of four steps falls away, the text says "Three steps" and the numbers run from 01 to 03
  // without a gap.
  const steps = HOW_IT_WORKS_STEPS.filter(isThere);

  // The zero before each step's number is plain text, which fits as long as there are fewer than
  // ten. In a wide container the steps flow into equal columns, one for each, so the grid needs no
  // change when a step is absent.
  return (
    <section aria-labelledby="dashboard-walkthrough-heading" className="@container">
      <SectionHeading id="dashboard-walkthrough-heading" title="How Ostelvan" accent="works">
        <p className="text-text-2">
          {COUNTS[steps.length]} steps, and you only do the first one. Everything after it runs on its own while you
          play.
        </p>
      </SectionHeading>
      <ol className="grid gap-x-8 gap-y-6 @min-[560px]:grid-cols-2 @min-[900px]:auto-cols-fr @min-[900px]:grid-flow-col @min-[900px]:grid-cols-none">
        {steps.map(({ title, description }, index) => (
          <motion.li key={title} {...arriving(index)} className="border-line-strong border-t pt-4">
            <p className="type-small font-mono text-accent">0{index + 1}</p>
            <h3 className="mt-2 font-semibold">{title}</h3>
            <p className="type-small mt-1 text-text-2">{description}</p>
          </motion.li>
        ))}
      </ol>
      <div className="mt-6 flex flex-wrap gap-2">
        <Button icon={Upload} onClick={onImport}>
          Import a hand history
        </Button>
        <Button look="quiet" onClick={() => navigate('/settings')}>
          Set up auto-import
        </Button>
      </div>
      <Card dense className="mt-6">
        <header className="flex items-center justify-between">
          <h3 className="type-caption text-text-2">Shortcuts</h3>
          <Button look="quiet" className="h-8! px-2!" onClick={onShowShortcuts}>
            See all
            <ArrowRight size={14} strokeWidth={1.75} aria-hidden />
          </Button>
        </header>
        <dl className="mt-1 grid gap-x-12 @min-[560px]:grid-cols-2">
          {SHORTCUT_HINTS.map(({ label, keys }) => (
            <div key={label} className="type-small flex items-center justify-between py-1.5">
              <dt className="text-text-2">{label}</dt>
              <dd>
                <KeyCaps keys={keys} />
              </dd>
            </div>
          ))}
        </dl>
      </Card>
    </section>
  );
}
