/*
 * Makes a complete node from a type, an id generator and any fields the caller already knows. The
 * class initializers set the defaults that hold for every type, then its constructor sets those
 * that depend on the type, and last the overrides replace what they name. Lists and records are
 * created anew for each node, so that changing one node's can't show up in another; the black of a
 * text's fill is the shared exception. The node isn't added to any parent or graph here.
 */
import { createInstanceOverrides } from '../components/InstanceOverrides';
import { DEFAULT_FONT_FAMILY } from '../defaults/fonts';
import { BLACK } from '../defaults/paints';
import type { StrokeAlign } from '../paints/Stroke';
import type { DesignNode } from './DesignNode';
import type { DesignNodeType } from './DesignNodeType';
import { createSourceMetadata } from './SourceMetadata';

/** A node with every field at its default, and `overrides` laid over them. */
export function createDesignNode(
  idGenerator: () => string,
  type: DesignNodeType,
  overrides: Partial<DesignNode> = {},
): DesignNode {
  // The generator runs before the overrides are laid on, so it uses up an id even when
  // `overrides.id` replaces it. Overrides come last and win as they stand: a key that is present
  // with undefined also replaces its default. The name, fills and stroke alignment follow the
  // `type` argument, not an `overrides.type`. Lists and records in the overrides, other than
  // `childIds`, are kept by reference and so stay shared with the caller.
  const node: DesignNode = Object.assign<DesignNode, Partial<DesignNode>>(
    new DefaultNode(idGenerator(), type),
    overrides,
  );
  // The one list that changes in place: the caller keeps its own.
  return overrides.childIds ? Object.assign(node, { childIds: [...overrides.childIds] }) : node;
}

/** A class, because browsers make its objects ten times as fast as a literal with so many fields. All nodes have one shape, which keeps reading them fast. */
class DefaultNode implements DesignNode {
  /**
   * The fields without a value here are set in the constructor, since they depend on its
   * arguments.
   */
  readonly id: DesignNode['id'];
  readonly type: DesignNode['type'];
  readonly name: DesignNode['name'];
  /**
   * A new node belongs to no parent until a caller says so, here through the overrides or later.
   */
  readonly parentId = null;
  /**
   * The initializer runs for each node, which gives each its own list. A constant shared by all
   * would collect the children of every node, as this list changes in place.
   */
  readonly childIds: DesignNode['childIds'] = [];
  readonly x = 0;
  readonly y = 0;
  readonly width = 100;
  readonly height = 100;
  readonly rotation = 0;
  /**
   * Built by a call for each node, because it holds lists and records of its own. Its format and
   * id are null, which marks a node that came from no file.
   */
  readonly source = createSourceMetadata();
  readonly derivedLayout = null;
  readonly fills: DesignNode['fills'];
  readonly strokes: DesignNode['strokes'] = [];
  readonly effects: DesignNode['effects'] = [];
  readonly layoutGrids: DesignNode['layoutGrids'] = [];
  readonly guides: DesignNode['guides'] = [];
  readonly fillStyleId = null;
  readonly strokeStyleId = null;
  readonly textStyleId = null;
  readonly effectStyleId = null;
  readonly gridStyleId = null;
  readonly sharedStyleType = null;
  readonly opacity = 1;
  readonly cornerRadius = 0;
  readonly topLeftRadius = 0;
  readonly topRightRadius = 0;
  readonly bottomRightRadius = 0;
  readonly bottomLeftRadius = 0;
  readonly independentCorners = false;
  readonly cornerSmoothing = 0;
  readonly visible = true;
  readonly locked = false;
  readonly clipsContent = false;
  readonly text = '';
  readonly fontSize = 14;
  readonly fontFamily = DEFAULT_FONT_FAMILY;
  readonly fontWeight = 400;
  readonly italic = false;
  readonly textAlignHorizontal = 'LEFT';
  readonly textDirection = 'AUTO';
  readonly textLanguage = null;
  readonly leadingTrim = 'NONE';
  readonly lineHeight = null;
  readonly letterSpacing = 0;
  readonly layoutMode = 'NONE';
  readonly layoutDirection = 'AUTO';
  readonly layoutWrap = 'NO_WRAP';
  readonly primaryAxisAlign = 'MIN';
  readonly counterAxisAlign = 'MIN';
  readonly primaryAxisSizing = 'FIXED';
  readonly counterAxisSizing = 'FIXED';
  readonly itemSpacing = 0;
  readonly counterAxisSpacing = 0;
  readonly paddingTop = 0;
  readonly paddingRight = 0;
  readonly paddingBottom = 0;
  readonly paddingLeft = 0;
  readonly blendMode = 'PASS_THROUGH';
  readonly layoutPositioning = 'AUTO';
  readonly layoutGrow = 0;
  readonly layoutAlignSelf = 'AUTO';
  readonly vectorNetwork = null;
  readonly handleMirroring = 'NONE';
  readonly fillGeometry: DesignNode['fillGeometry'] = [];
  readonly strokeGeometry: DesignNode['strokeGeometry'] = [];
  /**
   * With null an ellipse is drawn from its size; once this is set, `isDrawnByOutline` treats it as
   * an arc and uses its outline.
   */
  readonly arcData = null;
  readonly textAlignVertical = 'TOP';
  readonly textAutoResize = 'NONE';
  readonly textCase = 'ORIGINAL';
  readonly textDecoration = 'NONE';
  readonly textDecorationStyle = 'SOLID';
  readonly textDecorationThickness = null;
  readonly textDecorationFills: DesignNode['textDecorationFills'] = [];
  readonly textDecorationSkipInk = true;
  readonly textUnderlineOffset = null;
  readonly maxLines = null;
  readonly textParagraphs: DesignNode['textParagraphs'] = [];
  readonly listSpacing = 0;
  readonly paragraphSpacing = 0;
  readonly paragraphIndent = 0;
  readonly hangingList = false;
  readonly styleRuns: DesignNode['styleRuns'] = [];
  readonly fontVariations: DesignNode['fontVariations'] = [];
  readonly fontFeatures: DesignNode['fontFeatures'] = [];
  readonly horizontalConstraint = 'MIN';
  readonly verticalConstraint = 'MIN';
  readonly strokeCap = 'NONE';
  readonly strokeJoin = 'MITER';
  readonly dashPattern: DesignNode['dashPattern'] = [];
  readonly borderTopWeight = 0;
  readonly borderRightWeight = 0;
  readonly borderBottomWeight = 0;
  readonly borderLeftWeight = 0;
  readonly independentStrokeWeights = false;
  readonly strokeWeight = 1;
  readonly strokeAlign: DesignNode['strokeAlign'];
  readonly strokeMiterLimit = 4;
  readonly minWidth = null;
  readonly maxWidth = null;
  readonly minHeight = null;
  readonly maxHeight = null;
  readonly targetAspectRatio = null;
  readonly isMask = false;
  readonly maskType = 'ALPHA';
  readonly maskIsOutline = false;
  readonly gridTemplateColumns: DesignNode['gridTemplateColumns'] = [];
  readonly gridTemplateRows: DesignNode['gridTemplateRows'] = [];
  readonly gridColumnGap = 0;
  readonly gridRowGap = 0;
  readonly gridPosition = null;
  readonly counterAxisAlignContent = 'AUTO';
  readonly itemReverseZIndex = false;
  readonly strokesIncludedInLayout = false;
  readonly expanded = true;
  readonly textTruncation = 'DISABLED';
  readonly autoRename = true;
  /**
   * Stars and polygons aside, other types carry such fields too, since all nodes keep the same set
   * of fields.
   */
  readonly pointCount = 5;
  readonly starInnerRadius = 0.38;
  /**
   * Null for a node that follows no other; `cloneNodeFields` fills it in for copies inside an
   * instance.
   */
  readonly componentId = null;
  /**
   * Made per node like the lists, so overrides noted on one instance don't appear on another.
   */
  readonly instanceOverrides = createInstanceOverrides();
  readonly componentPropertyDefinitions: DesignNode['componentPropertyDefinitions'] = [];
  readonly componentPropertyReferences: DesignNode['componentPropertyReferences'] = [];
  readonly componentPropertyAssignments: DesignNode['componentPropertyAssignments'] = {};
  readonly componentPropertyValues: DesignNode['componentPropertyValues'] = {};
  readonly componentKey = null;
  readonly sourceLibraryKey = null;
  readonly publishId = null;
  readonly overrideKey = null;
  readonly sharedSymbolVersion = null;
  readonly publishedVersion = null;
  readonly librarySource = null;
  readonly isPublishable = false;
  readonly isSymbolPublishable = false;
  readonly isExposedInstance = false;
  readonly symbolDescription = '';
  readonly symbolLinks: DesignNode['symbolLinks'] = [];
  readonly variantPropSpecs: DesignNode['variantPropSpecs'] = [];
  readonly boundVariables: DesignNode['boundVariables'] = {};
  readonly variableBindingScales: DesignNode['variableBindingScales'] = {};
  readonly variableAssignmentScales: DesignNode['variableAssignmentScales'] = {};
  readonly componentScale = 1;
  readonly variableModes: DesignNode['variableModes'] = {};
  readonly exportSettings: DesignNode['exportSettings'] = [];
  readonly pluginData: DesignNode['pluginData'] = [];
  readonly pluginRelaunchData: DesignNode['pluginRelaunchData'] = [];
  readonly internalOnly = false;
  readonly flipX = false;
  readonly flipY = false;
  /**
   * Fields with nothing to say are still set to null, not left out: adding them later would give
   * nodes different shapes and slow down reading.
   */
  readonly textPicture = null;
  readonly derivedTextGlyphs = null;
  readonly textPathData = null;
  readonly textPathBox = null;

  /**
   * The body runs after the initializers above, so it completes a node that already has its other
   * defaults.
   */
  constructor(id: string, type: DesignNodeType) {
    this.id = id;
    this.type = type;
    // Only the first letter stays a capital and underscores remain: "FRAME" becomes "Frame", and
    // "BOOLEAN_OPERATION" becomes "Boolean_operation".
    this.name = type[0] + type.slice(1).toLowerCase();
    // Text would be invisible without a fill, so it alone starts with one. The list and the paint
    // are new each time, but `BLACK` is one object for all texts: replace the colour of a paint,
    // never write into it.
    this.fills = type === 'TEXT' ? [{ type: 'SOLID', color: BLACK, opacity: 1, visible: true }] : [];
    this.strokeAlign = strokeAlignByType[type] ?? 'INSIDE';
  }
}

/**
 * Types missing here fall back to "INSIDE". The table may stand below the class because it is read
 * only when a node is made, by which time the module has to be fully loaded.
 */
const strokeAlignByType: Partial<Record<DesignNodeType, StrokeAlign>> = {
  LINE: 'CENTER',
  VECTOR: 'CENTER',
  TEXT: 'OUTSIDE',
};
