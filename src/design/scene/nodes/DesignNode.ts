import type { ComponentPropertyDefinition, ComponentPropertyReference } from '../components/ComponentProperty';
import type { InstanceOverrides } from '../components/InstanceOverrides';
import type { GeometryPath } from '../geometry/GeometryPath';
import type { Point } from '../geometry/Point';
import type { Rect, Size } from '../geometry/Rect';
import type { HandleMirroring, VectorNetwork } from '../geometry/VectorNetwork';
import type { GridPosition, GridTrack } from '../layout/GridTrack';
import type { Guide } from '../layout/Guide';
import type { LayoutGrid } from '../layout/LayoutGrid';
import type { BlendMode } from '../paints/BlendMode';
import type { Effect } from '../paints/Effect';
import type { Paint } from '../paints/Paint';
import type { Stroke, StrokeAlign, StrokeCap, StrokeJoin } from '../paints/Stroke';
import type { StyleRun } from '../text/StyleRun';
import type { TextGlyph } from '../text/TextGlyph';
import type { TextParagraph } from '../text/TextParagraph';
import type { TextPath } from '../text/TextPath';
import type { FontFeature, FontVariation, TextCase, TextDecoration, TextDecorationStyle } from '../text/TextStyle';
import type { DesignNodeType } from './DesignNodeType';
import type { ExportSetting } from './ExportSetting';
import type { LibrarySource } from './LibrarySource';
import type { PluginDataEntry } from './PluginDataEntry';
import type { SourceMetadata } from './SourceMetadata';

/**
 * One layer of a design, a page or the document itself. Every node has the fields of all types, so that it can become another.
 *
 * The record stays the same while its fields change, which only the scene graph does. What lies in a field never changes in place but is
 * replaced, so whoever kept it still has the old value. `childIds` is the one exception: copy it to keep it.
 */
export interface DesignNode {
  /** Unlike that of any other node, variable, collection and mode of the document. */
  readonly id: string;
  readonly type: DesignNodeType;
  readonly name: string;
  readonly parentId: string | null;
  /** Bottom-most first. */
  readonly childIds: readonly string[];
  /** The unrotated box in its parent. A node turns about its centre, a line about its start, by `rotation` degrees. */
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly rotation: number;
  readonly source: SourceMetadata;
  /** The size that the design file gives for the node's layout, as long as nothing that it depends on has changed. */
  readonly derivedLayout: (Size & Partial<Point>) | null;

  /** Bottom-most first, like `strokes`. */
  readonly fills: readonly Paint[];
  readonly strokes: readonly Stroke[];
  readonly effects: readonly Effect[];
  readonly layoutGrids: readonly LayoutGrid[];
  readonly guides: readonly Guide[];
  /** The shared style that `fills` follow; so do the next four for theirs. */
  readonly fillStyleId: string | null;
  readonly strokeStyleId: string | null;
  readonly textStyleId: string | null;
  readonly effectStyleId: string | null;
  readonly gridStyleId: string | null;
  /** Set on the nodes that define a shared style. */
  readonly sharedStyleType: 'FILL' | 'TEXT' | 'EFFECT' | 'GRID' | null;
  readonly opacity: number;

  readonly cornerRadius: number;
  /** The four count in place of `cornerRadius` with `independentCorners`. */
  readonly topLeftRadius: number;
  readonly topRightRadius: number;
  readonly bottomRightRadius: number;
  readonly bottomLeftRadius: number;
  readonly independentCorners: boolean;
  /** 0 to 1. */
  readonly cornerSmoothing: number;
  readonly visible: boolean;
  readonly locked: boolean;
  readonly clipsContent: boolean;

  /** With a line feed between lines. */
  readonly text: string;
  readonly fontSize: number;
  readonly fontFamily: string;
  readonly fontWeight: number;
  readonly italic: boolean;
  readonly textAlignHorizontal: 'LEFT' | 'CENTER' | 'RIGHT' | 'JUSTIFIED';
  readonly textDirection: FlowDirection;
  readonly textLanguage: string | null;
  readonly leadingTrim: 'NONE' | 'CAP_HEIGHT';
  /** Pixels; null means automatic. */
  readonly lineHeight: number | null;
  readonly letterSpacing: number;

  readonly layoutMode: LayoutMode;
  readonly layoutDirection: FlowDirection;
  readonly layoutWrap: 'NO_WRAP' | 'WRAP';
  readonly primaryAxisAlign: 'MIN' | 'CENTER' | 'MAX' | 'SPACE_BETWEEN';
  readonly counterAxisAlign: 'MIN' | 'CENTER' | 'MAX' | 'STRETCH' | 'BASELINE';
  readonly primaryAxisSizing: AxisSizing;
  readonly counterAxisSizing: AxisSizing;
  readonly itemSpacing: number;
  readonly counterAxisSpacing: number;
  readonly paddingTop: number;
  readonly paddingRight: number;
  readonly paddingBottom: number;
  readonly paddingLeft: number;
  readonly blendMode: BlendMode;
  /** "ABSOLUTE" takes a child out of its parent's auto layout. */
  readonly layoutPositioning: 'AUTO' | 'ABSOLUTE';
  /** Above 0, the node fills its parent's primary axis. */
  readonly layoutGrow: number;
  /** "STRETCH" fills the counter axis. */
  readonly layoutAlignSelf: 'AUTO' | 'MIN' | 'CENTER' | 'MAX' | 'STRETCH' | 'BASELINE';

  readonly vectorNetwork: VectorNetwork | null;
  readonly handleMirroring: HandleMirroring;
  readonly fillGeometry: readonly GeometryPath[];
  readonly strokeGeometry: readonly GeometryPath[];
  /** Makes an ellipse an arc or a ring: angles in radians, the inner radius as a share of the outer. */
  readonly arcData: {
    readonly startingAngle: number;
    readonly endingAngle: number;
    readonly innerRadius: number;
  } | null;

  readonly textAlignVertical: 'TOP' | 'CENTER' | 'BOTTOM';
  /** Which sides follow the text. */
  readonly textAutoResize: 'NONE' | 'HEIGHT' | 'WIDTH_AND_HEIGHT' | 'TRUNCATE';
  readonly textCase: TextCase;
  readonly textDecoration: TextDecoration;
  readonly textDecorationStyle: TextDecorationStyle;
  /** null means automatic. */
  readonly textDecorationThickness: number | null;
  /** Empty: in the text's own colour. */
  readonly textDecorationFills: readonly Paint[];
  readonly textDecorationSkipInk: boolean;
  readonly textUnderlineOffset: number | null;
  readonly maxLines: number | null;
  /** By line; trailing lines without anything of their own have no entry. */
  readonly textParagraphs: readonly TextParagraph[];
  readonly listSpacing: number;
  readonly paragraphSpacing: number;
  readonly paragraphIndent: number;
  readonly hangingList: boolean;
  readonly styleRuns: readonly StyleRun[];
  readonly fontVariations: readonly FontVariation[];
  readonly fontFeatures: readonly FontFeature[];

  /** How the node follows a parent without auto layout that is resized. */
  readonly horizontalConstraint: Constraint;
  readonly verticalConstraint: Constraint;
  readonly strokeCap: StrokeCap;
  readonly strokeJoin: StrokeJoin;
  readonly dashPattern: readonly number[];
  /** The four count with `independentStrokeWeights`. */
  readonly borderTopWeight: number;
  readonly borderRightWeight: number;
  readonly borderBottomWeight: number;
  readonly borderLeftWeight: number;
  readonly independentStrokeWeights: boolean;
  readonly strokeWeight: number;
  readonly strokeAlign: StrokeAlign;
  readonly strokeMiterLimit: number;

  readonly minWidth: number | null;
  readonly maxWidth: number | null;
  readonly minHeight: number | null;
  readonly maxHeight: number | null;
  /** Proportions that resizing keeps. */
  readonly targetAspectRatio: Point | null;
  readonly isMask: boolean;
  readonly maskType: 'ALPHA' | 'VECTOR' | 'OUTLINE' | 'LUMINANCE';
  readonly maskIsOutline: boolean;

  readonly gridTemplateColumns: readonly GridTrack[];
  readonly gridTemplateRows: readonly GridTrack[];
  readonly gridColumnGap: number;
  readonly gridRowGap: number;
  readonly gridPosition: GridPosition | null;
  readonly counterAxisAlignContent: 'AUTO' | 'SPACE_BETWEEN';
  readonly itemReverseZIndex: boolean;
  readonly strokesIncludedInLayout: boolean;
  /** Open in the layer tree. */
  readonly expanded: boolean;
  readonly textTruncation: 'DISABLED' | 'ENDING';
  readonly autoRename: boolean;
  /** Corners of a polygon, points of a star. */
  readonly pointCount: number;
  /** As a share of the outer radius. */
  readonly starInnerRadius: number;

  /** On an instance its component, or the instance it was copied from; on a node inside an instance the one that it follows. */
  readonly componentId: string | null;
  readonly instanceOverrides: InstanceOverrides;
  readonly componentPropertyDefinitions: readonly ComponentPropertyDefinition[];
  readonly componentPropertyReferences: readonly ComponentPropertyReference[];
  /** What an instance chose, by property id. */
  readonly componentPropertyAssignments: Readonly<Record<string, string>>;
  /** What a variant stands for, by property name. */
  readonly componentPropertyValues: Readonly<Record<string, string>>;
  readonly componentKey: string | null;
  readonly sourceLibraryKey: string | null;
  readonly publishId: string | null;
  readonly overrideKey: string | null;
  readonly sharedSymbolVersion: string | null;
  readonly publishedVersion: string | null;
  readonly librarySource: LibrarySource | null;
  readonly isPublishable: boolean;
  readonly isSymbolPublishable: boolean;
  /** The component around this nested instance shows its properties too. */
  readonly isExposedInstance: boolean;
  readonly symbolDescription: string;
  readonly symbolLinks: readonly SymbolLink[];
  readonly variantPropSpecs: readonly { readonly propDefId: string; readonly value: string }[];

  /** Variable ids by the field that follows them; a paint's colour is "fills/0/color". */
  readonly boundVariables: Readonly<Record<string, string>>;
  /** What a bound number is multiplied by, 1 when absent. */
  readonly variableBindingScales: Readonly<Record<string, number>>;
  /** What bindings made inside this instance are multiplied by. */
  readonly variableAssignmentScales: Readonly<Record<string, number>>;
  /** How much larger a node copied into an instance is than its source. */
  readonly componentScale: number;
  /** Mode ids by collection, for the node and all below it. */
  readonly variableModes: Readonly<Record<string, string>>;
  readonly exportSettings: readonly ExportSetting[];
  readonly pluginData: readonly PluginDataEntry[];
  readonly pluginRelaunchData: readonly PluginRelaunchEntry[];
  /** Neither shown nor listed. */
  readonly internalOnly: boolean;
  readonly flipX: boolean;
  readonly flipY: boolean;

  /** A recorded drawing of the text, like the next three worked out from it. */
  readonly textPicture: Uint8Array | null;
  readonly derivedTextGlyphs: readonly TextGlyph[] | null;
  readonly textPathData: TextPath | null;
  readonly textPathBox: Rect | null;
  /** "UNION" when absent. */
  readonly booleanOperation?: 'UNION' | 'SUBTRACT' | 'INTERSECT' | 'EXCLUDE';
}

export type NodeField = keyof DesignNode;

/** New values for some fields; an undefined one changes nothing. */
export type NodeChanges = { readonly [Field in NodeField]?: DesignNode[Field] | undefined };

export type LayoutMode = 'NONE' | 'HORIZONTAL' | 'VERTICAL' | 'GRID';
export type FlowDirection = 'AUTO' | 'LTR' | 'RTL';
export type AxisSizing = 'FIXED' | 'HUG';
export type Constraint = 'MIN' | 'CENTER' | 'MAX' | 'STRETCH' | 'SCALE';

/** A page that documents a component. */
export interface SymbolLink {
  readonly uri: string;
  readonly displayName?: string;
  readonly displayText?: string;
}

/** A command that an extension offers on the node. */
export interface PluginRelaunchEntry {
  readonly pluginId: string;
  readonly command: string;
  readonly message: string;
  readonly isDeleted: boolean;
}
