export { HandTagList } from './HandTagList';
export { HandTagPicker } from './HandTagPicker';
export { readTagIds } from './handTags';
export { useSavedTags } from './useSavedTags';
