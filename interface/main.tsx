/*
 * Starts the page: `startPage` runs before React draws `App` into `#root`, which must exist.
 */
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { App } from './app/App';
import './look/fonts';
import './look/tokens.css';
import { startPage } from './app/start';

startPage();
createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <App />
  </StrictMode>,
);
