/*
 * Shows the spot trainer with a concept and a stack depth already wished for. The folder's setup
 * brings in the drill service first.
 */
import { SpotTrainer } from '../../../interface/spotTrainer/SpotTrainer';

export const room = 'window';

export const Scene = () => <SpotTrainer wishes={{ concept: 'cbet-ip', stackDepth: '100bb' }} />;
