/*
 * Draws one journal post as a single large button that opens the article outside the app. `place`
 * sets the first card apart: at 0 it has a square picture and a larger title, after that a wide
 * picture and a smaller one. The picture and the article are both addressed from
 * outside.webSiteUrl, so the card needs that to be set, and the dashboard shows the journal only
 * then.
 */
import { ArrowUpRight } from 'lucide-react';
import { useState } from 'react';
import { captureProductEvent } from '../analytics/productAnalytics';
import { classes } from '../look/classes';
import { outside } from '../service/outside';
import { JOURNAL_QUERY, type JournalPost } from './journalPosts';

/** One article, which opens in the player's browser. `place` counts from the large one on. */
export function JournalArticleCard({ post, place }: { post: JournalPost; place: number }) {
  const { slug, category, title, excerpt, image } = post;
  const isLead = place === 0;

  function open() {
    // The first card is reported as 'lead', the one at place 2 as 'supporting_2'.
    captureProductEvent('dashboard_blog_article_clicked', { slug, placement: isLead ? 'lead' : `supporting_${place}` });
    // Nothing waits for the browser, so the card looks the same whether or not the article opens.
    void window.ostelvan.shell.openExternal(`${outside.webSiteUrl}/blog/${slug}?${JOURNAL_QUERY}`);
  }

  // Only spans stand inside, made into blocks by their classes, because HTML allows no headings or
  // paragraphs in a button. The label takes the place of the inner text for screen readers, and
  // tells them that the app will be left.
  return (
    <button
      type="button"
      aria-label={`${title} — opens in your browser`}
      onClick={open}
      className="group block w-full rounded-card text-left"
    >
      <JournalImage src={outside.webSiteUrl + image} className={isLead ? 'aspect-square' : 'aspect-video'} />
      <span className="type-small mt-4 flex items-center gap-2 text-text-2">
        <span
          className="size-1.5 rotate-45 bg-accent transition-transform duration-700 ease-out group-hover:rotate-[225deg]"
          aria-hidden
        />
        {category}
      </span>
      <span className={classes('mt-1 block font-title', isLead ? 'text-[28px] leading-9' : 'text-[21px] leading-7')}>
        {title}
      </span>
      <span className="type-small mt-1 block text-text-2">{excerpt}</span>
      <span className="type-small mt-3 inline-flex items-center gap-1 border-line-strong border-b font-medium transition group-hover:border-accent">
        Read
        <ArrowUpRight
          size={14}
          strokeWidth={1.75}
          className="transition group-hover:translate-x-0.5 group-hover:-translate-y-0.5"
          aria-hidden
        />
      </span>
    </button>
  );
}

/** The box keeps its shape when the picture can't be loaded. */
function JournalImage({ src, className }: { src: string; className: string }) {
  // After a failure the picture isn't tried again while the card stays mounted, and the box shows
  // just its background.
  const [hasFailed, setFailed] = useState(false);
  return (
    <span className={classes('block overflow-hidden rounded-card bg-card-hover', className)}>
      {!hasFailed && (
        <img src={src} alt="" loading="lazy" onError={() => setFailed(true)} className="size-full object-cover" />
      )}
    </span>
  );
}
