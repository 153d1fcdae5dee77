/*
 * Shows the icon as it is without any props.
 */
import { InsightBarsIcon } from '../../../interface/pieces/InsightBarsIcon';

export const Scene = () => <InsightBarsIcon />;
