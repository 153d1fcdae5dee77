import { countOf } from '../../words/forms';
import { readLocal, writeLocal } from '../kit/localStore';

export type HandTag = {
  id: string;
  label: string;
  color: string;
  icon: string;
  category: 'mistake' | 'good' | 'situation' | 'study' | 'custom';
};

export const BUILTIN_HAND_TAGS: HandTag[] = [
  { id: 'tilt', label: 'Tilt', category: 'mistake', color: '#ef4444', icon: '🔥' },
  { id: 'punt', label: 'Punt', category: 'mistake', color: '#ef4444', icon: '💥' },
  { id: 'overbluff', label: 'Overbluff', category: 'mistake', color: '#f97316', icon: '🎭' },
  { id: 'spewy', label: 'Spewy', category: 'mistake', color: '#f97316', icon: '💸' },
  { id: 'thin-value', label: 'Thin Value', category: 'good', color: '#22c55e', icon: '🎯' },
  { id: 'hero-call', label: 'Hero Call', category: 'good', color: '#22c55e', icon: '🦸' },
  { id: 'sick-bluff', label: 'Sick Bluff', category: 'good', color: '#a855f7', icon: '🃏' },
  { id: 'good-fold', label: 'Good Fold', category: 'good', color: '#3b82f6', icon: '✋' },
  { id: 'cooler', label: 'Cooler', category: 'situation', color: '#6b7280', icon: '❄️' },
  { id: 'suckout', label: 'Suckout', category: 'situation', color: '#eab308', icon: '🍀' },
  { id: 'bad-beat', label: 'Bad Beat', category: 'situation', color: '#6b7280', icon: '😤' },
  { id: 'review', label: 'Review', category: 'study', color: '#3b82f6', icon: '📚' },
  { id: 'solver', label: 'Solver Spot', category: 'study', color: '#06b6d4', icon: '🧮' },
  { id: 'interesting', label: 'Interesting', category: 'study', color: '#a855f7', icon: '✨' },
];

const USER_TAGS_KEY = 'ov_custom_tags';

/** The player's own tags. They belong to this installation; hands keep the ids of tags that he has deleted. */
export function loadUserHandTags(): HandTag[] {
  try {
    const tags = JSON.parse(readLocal(USER_TAGS_KEY) ?? '[]');
    return Array.isArray(tags) ? tags : [];
  } catch {
    return []; // damaged
  }
}

export const saveUserHandTags = (tags: HandTag[]) => writeLocal(USER_TAGS_KEY, JSON.stringify(tags));

export const allHandTags = () => [...BUILTIN_HAND_TAGS, ...loadUserHandTags()];

/** Ids without a tag are left out. */
export function findHandTags(ids: string[]): HandTag[] {
  const tags = allHandTags();
  return ids.flatMap(id => tags.find(tag => tag.id === id) ?? []);
}

/** The `tags` column of a hand. */
export function readTagIds(column: string): string[] {
  try {
    const ids = JSON.parse(column || '[]');
    return Array.isArray(ids) ? ids : [];
  } catch {
    return []; // damaged
  }
}

/** A tag of the player's own. Null when the name is empty or taken: names that differ only in signs are the same. */
export function createUserTag(name: string, userTags: HandTag[]): HandTag | null {
  const label = name.trim();
  const id = `custom-${slugOf(label)}`;
  if (!label || [...BUILTIN_HAND_TAGS, ...userTags].some(tag => tag.id === id)) return null;
  return { id, label, color: '#6b7280', icon: '🏷️', category: 'custom' };
}

/** Names in other scripts keep their letters, or they would all be the same. */
function slugOf(label: string): string {
  const name = label.toLowerCase();
  const others = /[a-z]/.test(name) ? /[^a-z0-9]+/g : /[^\p{L}\p{M}\p{N}]+/gu;
  return name.replace(others, '-').replace(/^-|-$/g, '');
}

export const toggleTag = (ids: string[], id: string) =>
  ids.includes(id) ? ids.filter(other => other !== id) : [...ids, id];

export const countedTags = (count: number) => countOf(count, 'tag');
