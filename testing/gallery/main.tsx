import { MotionConfig } from 'motion/react';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { ScreensProvider } from '../../interface/kit/screens';
import { ToastProvider } from '../../interface/toasts/ToastProvider';
import '../../interface/look/fonts';
import './gallery.css';
import { Gallery } from './Gallery';

// The pieces need of the desktop only to know the computer's kind.
Object.assign(window, { ostelvan: { platform: { isMac: false } } });

createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <MotionConfig reducedMotion="user">
      <ScreensProvider value={() => true}>
        <ToastProvider>
          <Gallery />
        </ToastProvider>
      </ScreensProvider>
    </MotionConfig>
  </StrictMode>,
);
