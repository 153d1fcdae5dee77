import { ARCHIVE_PALETTE } from '../../pieces/InsightCard';

const FIGURE = /(\+\d+(?:\.\d+)? (?:bb\/100|BB)|[-\u2212]\d+(?:\.\d+)? bb\/100)/;

/** Colours what a text says was won or lost: "+4.2 bb/100". */
export const highlightSignedFigures = (text: string) =>
  text.split(FIGURE).map((piece, place) =>
    place % 2 === 0 ? (
      piece
    ) : (
      <span
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of one text stay where they are
        key={place}
        className="font-medium font-mono text-[0.94em]"
        style={{ color: piece.startsWith('+') ? ARCHIVE_PALETTE.win : ARCHIVE_PALETTE.rose }}
      >
        {piece}
      </span>
    ),
  );
