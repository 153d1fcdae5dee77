export { startUpdateBanner, UpdateBanner } from './UpdateBanner';
export type { UpdateState } from './updateFollower';
export { useUpdater } from './useUpdater';
