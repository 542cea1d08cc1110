import './texts';

export { normaliseTelegramHandle } from './creators/normaliseTelegramHandle';
export { publicationStatusLabel } from './creators/publicationLabels';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { publicationKindLabel } from './creators/publicationLabels';
export type { FeedCache } from './feed/createFeed';
export type { ContentKind } from './rules/ReportDialog';
