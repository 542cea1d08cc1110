import type { CompositionFrame, FirstProperty, Keyframe, LaterProperty, Layer, LayerEffect } from '#animation/document';

/** A layer whose keys and effects are found by their ids, so that two people can change different ones at the same time. */
export interface KeyedLayer extends Omit<Layer, 'tracks' | 'effects'> {
  /** One for every property. Those that came later have one only while they have keys: what was shared before lacks them. */
  readonly tracks: Readonly<Record<FirstProperty, KeyedTrack> & Partial<Record<LaterProperty, KeyedTrack>>>;
  readonly effects: Readonly<Record<string, KeyedEffect>>;
  readonly effectOrder: readonly string[];
}

export interface KeyedEffect extends Omit<LayerEffect, 'tracks'> {
  /** One for every parameter that is a number, unless the effect doesn't say it and it has no keys. */
  readonly tracks: Readonly<Record<string, KeyedTrack>>;
}

export type KeyedTrack = Readonly<Record<string, KeyedKey>>;

export interface KeyedKey extends Omit<Keyframe, 'time'> {
  /** Its time as a whole number of millionths of a frame. */
  readonly tick: number;
  /** Ticks in a second, which tells for which frame rate the key was made. */
  readonly timebase: number;
}

/** Ticks are the unit in which shared projects keep their times. */
export const ticksPerFrame = 1_000_000;

export const timebaseOf = (fps: number) => fps * ticksPerFrame;

/** `time` is in seconds. */
export const tickOf = (time: number, fps: number) => Math.round(time * timebaseOf(fps));

/** In seconds. A composition may end between two ticks; a key at its end stays there, since beyond it there may be none. */
export function timeOf(tick: number, { fps, duration }: Pick<CompositionFrame, 'fps' | 'duration'>): number {
  return tick === tickOf(duration, fps) ? duration : tick / timebaseOf(fps);
}
