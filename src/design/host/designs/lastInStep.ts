import { createLastInStep } from '#platform';
import type { DesignRecord } from './DesignDocument';

/** What the edits of designs began from that the cloud has yet to get. */
export const lastInStep = createLastInStep<DesignRecord>('designs');
