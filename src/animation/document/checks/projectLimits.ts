/** What a whole project may hold, its compositions included. */
export const projectLimits = {
  compositions: 32,
  layers: 200,
  effects: 200,
  /** All keys of layers and effects. */
  keys: 20_000,
  /** The keys of one property, where others get the project; frames alone never fill it. */
  keysOfTrack: 5000,
  points: 20_000,
  pointsWithCompositions: 40_000,
  /** How deep compositions may lie in each other below the root. */
  nesting: 8,
  /** Layers that one frame may draw: an instance's content counts once for every instance. */
  drawnLayers: 1000,
  /** And their points, to which no edit adds more: they take a good part of a second to write for every frame. */
  drawnPoints: 400_000,
  /** What was made before there was that limit opens and is kept all the same, and up to here it shows. */
  shownPoints: 2_000_000,
  /** Bytes of the project's text, and of its pictures alone. */
  bytes: 8_000_000,
} as const;

/** Seconds that a composition may last, and a film that comes out of a file. What is stored may last longer (`longestDuration`). */
export const compositionSeconds = [0.1, 60] as const;

/** What one layer may hold, each of which counts in its project, too. */
export const layerLimits = {
  effects: 12,
  /** The keys of one parameter of an effect. */
  keysOfParameter: 2000,
  /** Contours beside the first one; so many may also stand in one shape of a clip, and so many shapes in one clip. */
  contours: 2000,
  clips: 16,
} as const;
