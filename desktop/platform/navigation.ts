import { spawn } from 'node:child_process';
import type { Browser, CDPSession, Target } from 'puppeteer-core';
import { ORIGIN } from './address';
import { findBrowser } from './browser';
import { openExternal } from './openExternal';

/**
 * Keeps the window on our page. The page's script already hands its links to the default browser; here are the nets below
 * it: a load that would leave our address is stopped, and a second window is closed, and both addresses go the same way.
 */
export async function keepOnOurPage(browser: Browser, ourTarget: Target, session: CDPSession) {
  session.on('Fetch.requestPaused', ({ requestId, request }) => {
    const isOurs = new URL(request.url).origin === ORIGIN;
    if (!isOurs) void openExternal(request.url);
    const decision = isOurs
      ? session.send('Fetch.continueRequest', { requestId })
      : session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    decision.catch(() => {}); // the window has closed meanwhile
  });
  await session.send('Fetch.enable', { patterns: [{ resourceType: 'Document' }] });

  // A new window has no address before the one it was opened for has answered.
  const closeOtherWindow = async (target: Target) => {
    if (target === ourTarget || target.type() !== 'page' || ['', 'about:blank'].includes(target.url())) return;
    if (!target.url().startsWith(ORIGIN)) passOn(target);
    await target
      .page()
      .then(page => page?.close())
      .catch(() => {}); // the player was quicker
  };
  browser.on('targetcreated', closeOtherWindow);
  browser.on('targetchanged', closeOtherWindow);
}

function passOn(target: Target) {
  // On a Mac the player's browser and our window can be one application. What is meant for his then opens in ours, and none of
  // our pages has opened it. His own profile takes it only from the program itself.
  const isMeantForHis = process.platform === 'darwin' && !target.opener() && target.url().startsWith('http');
  if (!isMeantForHis) return void openExternal(target.url());
  spawn(findBrowser()!, [target.url()], { detached: true, stdio: 'ignore' })
    .on('error', error => console.warn('[Main] The browser could not be opened (non-fatal):', error))
    .unref();
}
