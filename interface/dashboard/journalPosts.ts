/**
 * Fixed data for the journal on the dashboard: the shape of an article, three articles in the
 * order they are listed, and the query text for links to them. Nothing is fetched, so a new
 * article appears only once it is added here.
 */
export type JournalPost = { slug: string; category: string; title: string; excerpt: string; image: string };

/** Articles on the web site. The first is shown large. */
export const JOURNAL_POSTS: JournalPost[] = [
  {
    slug: 'flop-check-back',
    category: 'Flop strategy',
    title: 'Checking Back the Flop',
    excerpt:
      'Why protecting showdown value and preserving future options can outperform an automatic continuation bet.',
    image: '/assets/blog/flop-check-back-hero.webp',
  },
  {
    slug: 'flop-bet-less',
    category: 'Decision making',
    title: 'Betting the Flop Less Often',
    excerpt: 'A practical way to read the board, compare ranges, and know when the familiar bet is the wrong one.',
    image: '/assets/blog/flop-bet-less-hero.webp',
  },
  {
    slug: 'balance-and-exploits',
    category: 'Game theory',
    title: 'Balance and Exploits',
    excerpt:
      'What a real exploit changes in your range, sizing, bluffs, and calls, and when the evidence earns a deviation.',
    image: '/assets/blog/balance-and-exploits-hero.webp',
  },
];

/**
 * Has no leading question mark, so whoever builds the link has to add it.
 */
export const JOURNAL_QUERY = 'utm_source=desktop&utm_medium=app&utm_campaign=dashboard_journal';
