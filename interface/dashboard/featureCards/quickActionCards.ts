import { Crosshair, Layers, Zap } from 'lucide-react';
import { AnalyzeHandIllustration } from './AnalyzeHandIllustration';
import { PracticeDrillsIllustration } from './PracticeDrillsIllustration';
import { ReviewSessionsIllustration } from './ReviewSessionsIllustration';

/** The three large cards of the dashboard. The filters tone down their illustrations. */
export const QUICK_ACTION_CARDS = [
  {
    title: 'Analyze a Hand',
    subtitle: 'Describe any spot. Get solver-backed GTO insights instantly.',
    route: '/analyze',
    icon: Zap,
    illustration: AnalyzeHandIllustration,
    restFilter: 'saturate(0.58) brightness(0.94)',
    hoverFilter: 'saturate(0.82) brightness(1)',
  },
  {
    title: 'Practice Drills',
    subtitle: 'Build solver intuition through randomized training spots.',
    route: '/drills',
    icon: Crosshair,
    illustration: PracticeDrillsIllustration,
    restFilter: 'saturate(0.5) brightness(0.94)',
    hoverFilter: 'saturate(0.74) brightness(1)',
  },
  {
    title: 'Review Sessions',
    subtitle: 'Browse, filter, and review your imported hand histories.',
    route: '/sessions',
    icon: Layers,
    illustration: ReviewSessionsIllustration,
    restFilter: 'saturate(0.4) brightness(0.92)',
    hoverFilter: 'saturate(0.62) brightness(0.98)',
  },
];
