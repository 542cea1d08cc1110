import './texts';

export { normaliseTelegramHandle } from './creators/normaliseTelegramHandle';
export { publicationKindLabel, publicationStatusLabel } from './creators/publicationLabels';
export type { FeedCache } from './feed/createFeed';
export type { ContentKind } from './rules/ReportDialog';
