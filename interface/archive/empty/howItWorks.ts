import { Calculator, MessageSquareText, TrendingUp, Upload } from 'lucide-react';

/** From a file to a smaller leak. */
export const ARCHIVE_HOW_IT_WORKS_STEPS = [
  {
    number: '01',
    title: 'Upload your hands',
    line: 'PokerStars, GG, 888, Ignition, PartyPoker, ACR, Winamax, PokerNow, iPoker',
    icon: Upload,
  },
  {
    number: '02',
    title: 'We run the solver',
    line: 'Every action checked against GTO optimal play',
    icon: Calculator,
  },
  {
    number: '03',
    title: 'We explain the why',
    line: 'AI narrative on exploits, sizing, and range advantages',
    icon: MessageSquareText,
  },
  { number: '04', title: 'You fix real leaks', line: 'Track your weak spots shrinking over time', icon: TrendingUp },
];
