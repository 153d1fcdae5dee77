/*
 * Shows a heading with a button to the whole journal, and below it a card for each post. The order
 * of JOURNAL_POSTS decides the layout: in a wide container the first takes 7 of 12 columns and two
 * rows, and each of the others takes the remaining 5, so two of them fit beside it. One event is
 * sent when the heading scrolls into view, another when the journal is opened.
 */
import { ArrowUpRight } from 'lucide-react';
import { motion } from 'motion/react';
import { captureProductEvent } from '../analytics/productAnalytics';
import { arriving } from '../look/motion';
import { Button } from '../pieces/Button';
import { SectionHeading } from '../pieces/SectionHeading';
import { outside } from '../service/outside';
import { JournalArticleCard } from './JournalArticleCard';
import { JOURNAL_POSTS, JOURNAL_QUERY } from './journalPosts';

/** What the web site's journal has to read. */
export const JournalSection = () => (
  <section aria-labelledby="dashboard-journal-heading" className="@container">
    <motion.div {...arriving(0)} onViewportEnter={() => captureProductEvent('dashboard_journal_viewed')}>
      <SectionHeading
        id="dashboard-journal-heading"
        title="From the"
        accent="journal"
        meta={
          <Button look="quiet" onClick={openJournal}>
            Read the journal
            <ArrowUpRight size={14} strokeWidth={1.75} aria-hidden />
          </Button>
        }
      >
        <p className="text-text-2">
          Strategy essays grounded in solver work, real hands, and the decisions that repeat across your database.
        </p>
      </SectionHeading>
    </motion.div>
    <div className="grid gap-8 @min-[720px]:grid-cols-12">
      {JOURNAL_POSTS.map((post, place) => (
        <motion.div
          key={post.slug}
          {...arriving(place)}
          className={place === 0 ? '@min-[720px]:col-span-7 @min-[720px]:row-span-2' : '@min-[720px]:col-span-5'}
        >
          <JournalArticleCard post={post} place={place} />
        </motion.div>
      ))}
    </div>
  </section>
);

/**
 * Leads to the list of articles, where a card leads to one of them. Both add JOURNAL_QUERY to the
 * address.
 */
function openJournal() {
  captureProductEvent('dashboard_journal_opened', { source: 'section_header' });
  void window.ostelvan.shell.openExternal(`${outside.webSiteUrl}/blog?${JOURNAL_QUERY}`);
}
