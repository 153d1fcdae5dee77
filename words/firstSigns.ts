const segmenter = new Intl.Segmenter();

/** The first signs of a text as somebody reads them: an emoji is one, whatever it is made of. */
export const firstSigns = (text: string, count = 1) =>
  Array.from(segmenter.segment(text), ({ segment }) => segment)
    .slice(0, count)
    .join('');
