import type { PluginDataEntry } from '../nodes/PluginDataEntry';
import type { Color } from '../paints/Color';

/** A named value that node fields can follow, with one value for each mode of its collection. */
export interface Variable {
  readonly id: string;
  readonly name: string;
  readonly type: VariableType;
  readonly collectionId: string;
  /** By mode id. */
  readonly valuesByMode: Readonly<Record<string, VariableValue>>;
  readonly description: string;
  readonly hiddenFromPublishing: boolean;
  readonly scopes?: readonly VariableScope[];
  readonly codeSyntax?: Readonly<Partial<Record<CodeSyntaxPlatform, string>>>;
  readonly unit?: VariableUnit;
  /** CSS expressions by mode id, with the numbers that they came to. */
  readonly expressions?: Readonly<Record<string, VariableExpression>>;
  readonly pluginData?: readonly PluginDataEntry[];
  /** The identity in a library, like `version`. */
  readonly key?: string;
  readonly version?: string;
  /** What its file says beyond all this, for the way back. */
  readonly fileFields?: Readonly<Record<string, unknown>>;
}

export type VariableType = 'COLOR' | 'FLOAT' | 'STRING' | 'BOOLEAN';

export type VariableValue = Color | number | string | boolean | VariableAlias;

/** Takes the value of another variable. */
export interface VariableAlias {
  readonly aliasId: string;
}

export interface VariableExpression {
  readonly css: string;
  readonly resolved: number;
}

const VARIABLE_UNITS = ['none', 'px', 'rem', '%', 'ms', 's', 'deg'] as const;

export type VariableUnit = (typeof VARIABLE_UNITS)[number];

/** Where the interface offers a variable. */
export const VARIABLE_SCOPES = [
  'ALL_SCOPES',
  'TEXT_CONTENT',
  'CORNER_RADIUS',
  'WIDTH_HEIGHT',
  'GAP',
  'ALL_FILLS',
  'FRAME_FILL',
  'SHAPE_FILL',
  'TEXT_FILL',
  'STROKE',
  'STROKE_FLOAT',
  'EFFECT_FLOAT',
  'EFFECT_COLOR',
  'OPACITY',
  'FONT_STYLE',
  'FONT_FAMILY',
  'FONT_SIZE',
  'LINE_HEIGHT',
  'LETTER_SPACING',
  'PARAGRAPH_SPACING',
  'PARAGRAPH_INDENT',
  'FONT_VARIATIONS',
  'TRANSFORM',
] as const;

export type VariableScope = (typeof VARIABLE_SCOPES)[number];

export const CODE_SYNTAX_PLATFORMS = ['WEB', 'ANDROID', 'iOS'] as const;

export type CodeSyntaxPlatform = (typeof CODE_SYNTAX_PLATFORMS)[number];
