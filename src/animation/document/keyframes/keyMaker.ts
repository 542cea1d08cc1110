import { generateId } from '#basics';
import type { Keyframe, Track } from './Keyframe';

/**
 * What made a key that nobody set by hand: the id of a ready motion, a transition or a style, or "companion" where one property only goes along with another.
 * It stands in the key's own id, since pages and servers of before know no field for it.
 */
export function keyMaker({ id }: Partial<Pick<Keyframe, 'id'>>): string | undefined {
  return id && /_p_([a-z]+(?:-[a-z]+)*)(?:_[A-Za-z]+_\d+)?$/.exec(id)?.[1];
}

/** Whether a property moves, and nobody has set any of its keys by hand. A new value is for all of them then. */
export function isReadyMade(track: Track | undefined): track is Track {
  return Boolean(track?.length && track.every(keyMaker));
}

/** What made the keys of a property that nobody has set by hand. One more key there tells the same. */
export function trackMaker(track: Track | undefined): string | undefined {
  return isReadyMade(track) ? keyMaker(track[0]) : undefined;
}

/** The id of a new key; with a maker it tells that. */
export function newKeyId(maker?: string): string {
  return maker ? `${generateId()}_p_${maker}` : generateId();
}

/**
 * The id of a key that one of two properties gets since the other one has this key. Two people who do that at two devices make the same key, and the way back
 * leads to the first id, so that none grows.
 */
export function partnerKeyId({ id }: Pick<Keyframe, 'id'>): string {
  return id.startsWith('-') ? id.slice(1) : `-${id}`;
}
