import { useTableTheme } from '../../table';
import { SimpleRead } from './SimpleRead';
import { StructuredRead, type StructuredReadProps } from './StructuredRead';

/** The coach's read of a decision: in a sentence for who has chosen that, and else with all its reasons. */
export function DecisionReadPanel(props: StructuredReadProps) {
  const { coachMode } = useTableTheme().preferences;
  return coachMode === 'simple' ? <SimpleRead decision={props.decision} /> : <StructuredRead {...props} />;
}
