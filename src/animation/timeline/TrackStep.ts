import type { Track } from '#animation/document';
import type { EditPhase } from './EditPhase';

/**
 * One step of editing a whole track, with its keys as they then are, sorted. The answer to "start" is the track to work from;
 * there is none when the edit is refused. `keyTime` is where the edited key now lies, so that the playhead can go with it.
 */
export type TrackStep = [keys: Track, phase: EditPhase, keyTime?: number];
