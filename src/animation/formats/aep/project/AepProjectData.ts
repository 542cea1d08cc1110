import type { AepImportIssue } from '../issues/AepImportIssue';

/** An After Effects project as its file tells it. Lists keep the order of the file. */
export interface AepProjectData {
  name: string;
  compositions: AepCompositionData[];
  footage: AepFootageData[];
  issues: AepImportIssue[];
}

export interface AepCompositionData {
  id: number;
  name: string;
  width: number;
  height: number;
  fps: number;
  /** Seconds. */
  duration: number;
  /** "#" and six hexadecimal digits. */
  background: string;
  /** Units of time in a second. */
  timebase: number;
  /** The topmost first. */
  layers: AepLayerData[];
}

export type AepLayerType =
  'null' | 'shape' | 'light' | 'camera' | 'text' | 'composition' | 'solid' | 'footage' | 'unknown';

export interface AepLayerData {
  /** Unique within its composition. */
  id: number;
  name: string;
  /** The item that the layer shows, 0 for none; so are the other identifiers. */
  sourceId: number;
  type: AepLayerType;
  /** Seconds of the composition. */
  inPoint: number;
  outPoint: number;
  startTime: number;
  /** How many times longer the source takes; negative when it runs backwards. */
  stretch: number;
  enabled: boolean;
  locked: boolean;
  threeD: boolean;
  adjustment: boolean;
  guide: boolean;
  motionBlur: boolean;
  collapseTransform: boolean;
  parentId: number;
  /** After Effects' own number of the mode unless it is the normal one. */
  blendMode: 'normal' | number;
  /** After Effects' own number, 0 for none. */
  matteType: number;
  matteLayerId: number;
  properties: AepProperty[];
  /** What a shape layer draws. */
  shapes: AepShapeItem[];
  issues: AepImportIssue[];
}

export interface AepFootageData {
  id: number;
  name: string;
  /** 0 when the file doesn't tell. */
  width: number;
  height: number;
  type: 'solid' | 'file';
  /** The colour of a solid: "#" and six hexadecimal digits. */
  color?: string;
  /** Where a file once lay. */
  path?: string;
}

/** A property, a group of properties, or an effect. */
export interface AepProperty {
  /** The same in every language of After Effects. */
  matchName: string;
  name: string;
  /** Empty when there is none. */
  value: number[];
  /** By time. */
  keys: AepKeyframe[];
  children: AepProperty[];
  enabled: boolean;
  /** After Effects doesn't show the property, as another one rules in its place. */
  hidden: boolean;
  /** The value is a point in space. */
  spatial: boolean;
  /** Only one that is switched on. */
  expression?: string;
  path?: AepPath;
  /** An effect's parameter as the file defines it. */
  definition?: AepParameterDefinition;
  /** Settings of an effect in a form of its own. */
  record?: Uint8Array;
}

/** The value and the record are those that a parameter has until somebody changes them. */
export interface AepParameterDefinition extends Pick<AepProperty, 'value' | 'record'> {
  /** In the language of whoever saved the file. */
  name: string;
  kind: AepParameterKind;
}

/** The others are groups, layers, buttons and records of the effect's own. */
export type AepParameterKind = 'number' | 'choice' | 'color' | 'point' | 'other';

export type AepInterpolation = 'linear' | 'bezier' | 'hold';

export interface AepKeyframe {
  /** Seconds of the composition. */
  time: number;
  /** Empty when the key's record couldn't be read. */
  value: number[];
  inInterpolation: AepInterpolation;
  outInterpolation: AepInterpolation;
  /** One for each dimension, or one for all. */
  inEase: AepEase[];
  outEase: AepEase[];
  roving: boolean;
  spatialIn?: number[];
  spatialOut?: number[];
}

/** Only an eased side has numbers here that mean something. */
export interface AepEase {
  /** Units of the value per second. */
  speed: number;
  /** A share of the time between the keys. */
  influence: number;
}

export interface AepPath {
  closed: boolean;
  vertices: AepVertex[];
}

/** Tangents are relative to the vertex. */
export interface AepVertex {
  x: number;
  y: number;
  inX: number;
  inY: number;
  outX: number;
  outY: number;
}

export type AepShapeType = 'group' | 'rectangle' | 'ellipse' | 'path' | 'fill' | 'stroke' | 'unknown';

export interface AepShapeItem {
  type: AepShapeType;
  /** Empty unless somebody has named the item. */
  name: string;
  matchName: string;
  enabled: boolean;
  properties: AepProperty[];
  /** What a group holds, the topmost first. */
  children: AepShapeItem[];
  path?: AepPath;
}
