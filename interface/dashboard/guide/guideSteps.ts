/*
 * Lists the steps of the guide, each with its words, its picture and the screen it belongs to. The
 * guide filters this list by path and then walks through what is left in the order given here.
 */
import type { ComponentType } from 'react';
import { CoachChatPicture } from './CoachChatPicture';
import { InsightsPicture } from './InsightsPicture';
import { NumbersPicture } from './NumbersPicture';
import { OpponentsPicture } from './OpponentsPicture';
import { ReplayerPicture } from './ReplayerPicture';

/**
 * The title doubles as the React key and as the label of the step's dot, so it has to be unique.
 */
type GuideStep = {
  title: string;
  text: string;
  Picture: ComponentType;
  /** Where it happens. The step is left out while that screen is missing. */
  path: string;
};

/**
 * Three steps share '/analyze' and disappear together: without that screen, two of the five
 * remain.
 */
export const GUIDE_STEPS: GuideStep[] = [
  {
    title: 'Step through the action',
    text: 'Replayer controls walk every decision. Arrow keys move hand-to-hand, space toggles play.',
    Picture: ReplayerPicture,
    path: '/session/:id',
  },
  {
    title: 'Insights track your spot',
    text: 'Analysis refreshes at every decision. You see what matters here, not a wall of text.',
    Picture: InsightsPicture,
    path: '/analyze',
  },
  {
    title: 'Numbers behind the read',
    text: 'GTO frequencies, EV, and range data for the exact node. The verdict comes with the math.',
    Picture: NumbersPicture,
    path: '/analyze',
  },
  {
    title: 'Profile your opponents',
    text: "The Players page tracks every villain you've sat with. Tendencies, stack sizes, exploit advice — built from their actual hands.",
    Picture: OpponentsPicture,
    path: '/players',
  },
  {
    title: 'Ask the coach',
    text: 'Talk through the hand. Why this size, why fold, what changes on a brick — go as deep as you want.',
    Picture: CoachChatPicture,
    path: '/analyze',
  },
];
