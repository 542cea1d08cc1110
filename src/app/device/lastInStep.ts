import { createLastInStep } from '#platform';
import type { LocalProjectRecord } from './LocalProjectRecord';

/** What the edits of projects began from that the cloud has yet to get. */
export const lastInStep = createLastInStep<LocalProjectRecord>('projects');
