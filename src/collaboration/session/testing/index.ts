export { hasWork } from '../device/collaborationCache';
export type { CollaborationCacheEntry } from '../SessionState';
export { claimTestRecord } from './claimTestRecord';
export { dropTestEdits } from './dropTestEdits';
