/*
 * Offers a card that leads back to a drill, found by the stored slug in `DRILL_CONCEPTS`. A slug
 * without an entry there draws nothing.
 */
import { Target } from 'lucide-react';
import { useLocation, useNavigate } from 'react-router';
import { DRILL_CONCEPTS } from '../../../drills/concepts';
import { SidebarCard } from './SidebarCard';
import { useLastVisited } from './useLastVisited';
import { useNavClick } from './useNavClick';

/** The way back to what was drilled last. */
export function LastDrillCard({ isNarrow }: { isNarrow: boolean }) {
  const slug = useLastVisited('last_drill_concept') ?? '';
  const concept = DRILL_CONCEPTS.get(slug);
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const navClick = useNavClick();
  // The prefix has no closing slash, so '/drills' and '/drill-play' hide the card as well as
  // '/drill'.
  if (!concept || pathname.startsWith('/drill')) return null;

  const open = () => {
    navClick('last_drill');
    // `URLSearchParams` escapes the slug: 'a&b' would become `concept=a%26b` and stay one value.
    navigate(`/drill?${new URLSearchParams({ concept: slug })}`);
  };
  return (
    <SidebarCard
      entry={{ icon: Target, label: `Drill: ${concept.name}` }}
      isNarrow={isNarrow}
      icon={<Target size={16} strokeWidth={1.75} aria-hidden />}
      caption="Last Drill"
      title={concept.name}
      onClick={open}
    >
      <span className="block truncate">{concept.description}</span>
    </SidebarCard>
  );
}
