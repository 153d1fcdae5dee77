import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { CoachMarkdown } from '../../interface/widgets';
import './gallery.css';

const root = createRoot(document.getElementById('root')!);

/** Draws a reply as far as it has come, at once. For whoever measures it. */
const say = (text: string) => flushSync(() => root.render(<CoachMarkdown streaming>{text}</CoachMarkdown>));
Object.assign(window, { say });
say('');
