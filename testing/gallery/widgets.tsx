import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import '../../interface/look/fonts';
import './gallery.css';
import { WidgetsGallery } from './WidgetsGallery';

createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <WidgetsGallery />
  </MotionConfig>,
);
