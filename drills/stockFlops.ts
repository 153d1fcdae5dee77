import type { DrillLine } from './drillLines';

/**
 * Flops whose solves come with the application, ten for each line. Together they have all high cards, suits and pairs, so that
 * most filters find one at once. Whoever changes them makes the stock anew.
 */
export const STOCK_FLOPS: Record<DrillLine, readonly string[]> = {
  '4BP BTN BB': 'As9d2h AcTc6d Kh8s3d Kd6d5c QsJh7d Qd4d2s JcJs5d Jh7h3s Td6d3d 9c8s4h'.split(' '),
  '3BP CO BTN': 'AdJc7h Ah6h3s Ks9c4d KcQd8c QhQd2c Qs7h5s Jh9h2h Jd6c4s Tc8s5h 7d7h3c'.split(' '),
  '3BP BTN BB': 'AhQd4s As5s2d KdKc5h KhTh6d Qs9d3h Qc8c6c JdTc4d Jh8s3c 9s9d5h 8c7d4c'.split(' '),
  'SRP HJ BTN': 'AsKd6s Ac9c4c KdKh8s KcTd4h QsJd5s Qh7d2s JhTc6h Jc8d3s Td7h4d 7s6d2h'.split(' '),
  'SRP BTN BB': 'Ks7d2c As8h3d AhTd5h KhJs9h QdQs6h Qh8h4c Js9s4s Jd7s5d 9h6s5c 8d8h3d'.split(' '),
  'SRP SB BB': 'Ah7d6h AdAh9c Kh9h3h Ks8d5s QcTh3d Qd9s6d JsJd7s Jh5c2d Tc9d2c 6h5s3d'.split(' '),
};

/**
 * Some turns and rivers come along, too: they take longer than a player waits for his first spot. Their cards are left to chance,
 * but for the `chosen` boards. These have hands that few others have, so that a plan finds each kind on several flops.
 */
export const STOCK_STREETS: { line: DrillLine; before: string[]; chosen?: string[] }[] = [
  { line: 'SRP BTN BB', before: ['XX'] },
  {
    line: 'SRP BTN BB',
    before: ['XBC'],
    chosen: ['9s6h5d8c', 'KsJh9sTc', 'QsQh6dQd', '8s8h3s2c', 'Qs8s4h2c', 'Js7h5s2c', '9s6h5d2c'],
  },
  { line: 'SRP BTN BB', before: ['XBRC'] },
  { line: 'SRP BTN BB', before: ['XBC', 'XX'] },
  {
    line: 'SRP BTN BB',
    before: ['XBC', 'XBC'],
    chosen: ['8s8h3s2c4d', 'Qs8s4h2c4d', 'Js7h5s2c2h', '9s6h5d2c2h'],
  },
];
export const BOARDS_FOR_EACH_STREET = 10;
