// biome-ignore-all format: one field to a line would make this ten times as long

import type * as Enums from './FigEnums';

export type * from './FigEnums';

/** A whole document, as .fig files carry it. A file's own schema can have further fields, and further names in its enums. */
export interface Message {
  type?: Enums.MessageType; sessionID?: number; stableSessionID?: string; ackID?: number; isRetransmission?: boolean;
  nodeChanges?: NodeChange[]; blobs?: Blob[]; blobBaseIndex?: number; signalName?: string; styleSetName?: string;
  pasteID?: number; pasteOffset?: Vector; pasteFileKey?: string; signalPayload?: string; fileVersion?: number;
  pasteIsPartiallyOutsideEnclosingFrame?: boolean; pastePageId?: GUID; isCut?: boolean; localUndoStack?: Message[];
  localRedoStack?: Message[]; reconnectSequenceNumber?: number; pasteBranchSourceFileKey?: string;
  pasteEditorType?: Enums.EditorType; postSyncActions?: string; publishedAssetGuids?: GUID[];
  dirtyFromInitialLoad?: boolean; hasRepeatingContent?: boolean; sentTimestamp?: bigint;
  annotationCategories?: AnnotationCategory[];
}

/** Anything in a document: its pages, layers, styles, variables, and the document itself. In an override, the fields that differ. */
export interface NodeChange extends OldStyleIds {
  guid?: GUID; phase?: Enums.NodePhase; parentIndex?: ParentIndex; type?: Enums.NodeType; name?: string;
  isPublishable?: boolean; description?: string; key?: string; styleID?: number; styleType?: Enums.StyleType;
  version?: string; userFacingVersion?: string; sortPosition?: string; styleIdForFill?: StyleId;
  styleIdForStrokeFill?: StyleId; styleIdForText?: StyleId; styleIdForEffect?: StyleId; styleIdForGrid?: StyleId;
  backgroundPaints?: Paint[]; isStateGroup?: boolean; stateGroupPropertyValueOrders?: StateGroupPropertyValueOrder[];
  isSymbolPublishable?: boolean; sharedSymbolVersion?: string; symbolDescription?: string; sourceLibraryKey?: string;
  publishID?: GUID; componentKey?: string; publishedVersion?: string; componentPropDefs?: ComponentPropDef[];
  componentPropRefs?: ComponentPropRef[]; variantPropSpecs?: VariantPropSpec[]; symbolData?: SymbolData;
  derivedSymbolData?: NodeChange[]; overriddenSymbolID?: GUID; componentPropAssignments?: ComponentPropAssignment[];
  propsAreBubbled?: boolean; guidPath?: GUIDPath; isSlotContent?: boolean; fontSize?: number;
  paragraphIndent?: number; paragraphSpacing?: number; textAlignHorizontal?: Enums.TextAlignHorizontal;
  textAlignVertical?: Enums.TextAlignVertical; textCase?: Enums.TextCase; textDecoration?: Enums.TextDecoration;
  lineHeight?: Number; fontName?: FontName; textData?: TextData; derivedTextData?: DerivedTextData;
  fontVariantCommonLigatures?: boolean; fontVariantContextualLigatures?: boolean;
  fontVariantDiscretionaryLigatures?: boolean; fontVariantHistoricalLigatures?: boolean; fontVariantOrdinal?: boolean;
  fontVariantSlashedZero?: boolean; fontVariantNumericFigure?: Enums.FontVariantNumericFigure;
  fontVariantNumericSpacing?: Enums.FontVariantNumericSpacing;
  fontVariantNumericFraction?: Enums.FontVariantNumericFraction; fontVariantCaps?: Enums.FontVariantCaps;
  letterSpacing?: Number; fontVersion?: string; leadingTrim?: Enums.LeadingTrim; hangingList?: boolean;
  maxLines?: number; sectionStatusInfo?: SectionStatusInfo; textUserLayoutVersion?: number;
  textExplicitLayoutVersion?: number; toggledOnOTFeatures?: Enums.OpenTypeFeature[];
  toggledOffOTFeatures?: Enums.OpenTypeFeature[]; hyperlink?: Hyperlink; fontVariations?: FontVariation[];
  textBidiVersion?: number; textTruncation?: Enums.TextTruncation; emojiImageSet?: Enums.EmojiImageSet;
  visible?: boolean; locked?: boolean; lockMode?: Enums.LockMode; opacity?: number; blendMode?: Enums.BlendMode;
  size?: Vector; transform?: Matrix; dashPattern?: number[]; mask?: boolean; maskIsOutline?: boolean;
  maskType?: Enums.MaskType; backgroundOpacity?: number; cornerRadius?: number; strokeWeight?: number;
  strokeAlign?: Enums.StrokeAlign; strokeCap?: Enums.StrokeCap; strokeJoin?: Enums.StrokeJoin; fillPaints?: Paint[];
  strokePaints?: Paint[]; effects?: Effect[]; backgroundColor?: Color; fillGeometry?: Path[]; strokeGeometry?: Path[];
  textDecorationFillPaints?: Paint[]; textDecorationSkipInk?: boolean; textUnderlineOffset?: Number;
  textDecorationThickness?: Number; textDecorationStyle?: Enums.TextDecorationStyle;
  rectangleTopLeftCornerRadius?: number; rectangleTopRightCornerRadius?: number;
  rectangleBottomLeftCornerRadius?: number; rectangleBottomRightCornerRadius?: number;
  rectangleCornerRadiiIndependent?: boolean; targetAspectRatio?: OptionalVector; bordersTakeSpace?: boolean;
  borderTopWeight?: number; borderBottomWeight?: number; borderLeftWeight?: number; borderRightWeight?: number;
  borderStrokeWeightsIndependent?: boolean; horizontalConstraint?: Enums.ConstraintType; stackMode?: Enums.StackMode;
  stackSpacing?: number; stackPadding?: number; stackCounterAlign?: Enums.StackCounterAlign;
  stackJustify?: Enums.StackJustify; stackHorizontalPadding?: number; stackVerticalPadding?: number;
  stackPrimarySizing?: Enums.StackSize; stackPrimaryAlignItems?: Enums.StackJustify;
  stackCounterAlignItems?: Enums.StackAlign; stackChildPrimaryGrow?: number; stackPaddingRight?: number;
  stackPaddingBottom?: number; stackChildAlignSelf?: Enums.StackCounterAlign;
  stackPositioning?: Enums.StackPositioning; stackReverseZIndex?: boolean; stackWrap?: Enums.StackWrap;
  stackCounterSpacing?: number; minSize?: OptionalVector; maxSize?: OptionalVector;
  stackCounterAlignContent?: Enums.StackCounterAlignContent; gridRows?: GUIDPositionMap;
  gridColumns?: GUIDPositionMap; gridRowGap?: number; gridColumnGap?: number; gridRowAnchor?: GUID;
  gridColumnAnchor?: GUID; gridColumnsSizing?: GUIDGridTrackSizeMap; gridRowsSizing?: GUIDGridTrackSizeMap;
  gridChildVerticalAlign?: Enums.GridChildAlign; gridChildHorizontalAlign?: Enums.GridChildAlign;
  prototypeStartNodeID?: GUID; transitionInfo?: TransitionInfo; prototypeInteractions?: PrototypeInteraction[];
  pluginData?: PluginData[]; pluginRelaunchData?: PluginRelaunchData[]; annotationCategories?: AnnotationCategories;
  slideThemeMap?: SlideThemeMap; isPageDivider?: boolean; autoRename?: boolean; backgroundEnabled?: boolean;
  miterLimit?: number; textTracking?: number; verticalConstraint?: Enums.ConstraintType;
  exportSettings?: ExportSettings[]; textAutoResize?: Enums.TextAutoResize; layoutGrids?: LayoutGrid[];
  frameMaskDisabled?: boolean; resizeToFit?: boolean; booleanOperation?: Enums.BooleanOperation;
  handleMirroring?: Enums.VectorMirror; count?: number; starInnerScale?: number; arcData?: ArcData;
  vectorData?: VectorData; vectorOperationVersion?: number; textPathStart?: TextPathStart; guides?: Guide[];
  internalOnly?: boolean; cornerSmoothing?: number; derivedSymbolDataLayoutVersion?: number; overrideKey?: GUID;
  stackCounterSizing?: Enums.StackSize; symbolLinks?: SymbolLink[]; listSpacing?: number; variableData?: VariableData;
  variableConsumptionMap?: VariableDataMap; variableModeBySetMap?: VariableModeBySetMap;
  variableSetModes?: VariableSetMode[]; variableSetID?: VariableSetID;
  variableResolvedType?: Enums.VariableResolvedDataType; variableDataValues?: VariableDataValues;
  variableScopes?: Enums.VariableScope[]; parameterConsumptionMap?: VariableDataMap; codeSyntax?: CodeSyntaxMap;
  pageType?: Enums.EditorType; scatterStrokeSettings?: ScatterStrokeSettings; brushType?: Enums.BrushType;
  handoffStatusMap?: HandoffStatusMap; isSoftDeleted?: boolean; editInfo?: EditInfo; detachedSymbolId?: SymbolId;
  documentColorProfile?: Enums.DocumentColorProfile; semanticWeight?: Enums.SemanticWeight;
  semanticItalic?: Enums.SemanticItalic; nodeGenerationData?: NodeGenerationData;
  derivedImmutableFrameData?: DerivedImmutableFrameData;
}

/** How old files name the styles of a node. Records have the names of today once they are read whole. */
export interface OldStyleIds {
  inheritFillStyleID?: GUID; inheritFillStyleIDForBackground?: GUID; inheritFillStyleIDForStroke?: GUID;
  inheritTextStyleID?: GUID; inheritEffectStyleID?: GUID; inheritGridStyleID?: GUID;
}

export interface GUID { sessionID: number; localID: number; }
export interface Color { r: number; g: number; b: number; a: number; }
export interface Vector { x: number; y: number; }
export interface Rect { x: number; y: number; w: number; h: number; }
export interface ColorStop { color: Color; position: number; }
export interface ColorStopVar { color?: Color; colorVar?: VariableData; position?: number; }
export interface Matrix { m00: number; m01: number; m02: number; m10: number; m11: number; m12: number; }
export interface ParentIndex { guid: GUID; position: string; }
export interface Number { value: number; units: Enums.NumberUnits; }
export interface FontName { family: string; style: string; postscript: string; }
export interface ExportConstraint { type: Enums.ExportConstraintType; value: number; }
export interface Blob { bytes: Uint8Array; }
export interface Image { hash?: Uint8Array; name?: string; dataBlob?: number; }
export interface Video { hash?: Uint8Array; s3Url?: string; }
export interface FilterColorAdjust {
  tint: number; shadows: number; highlights: number; detail: number; exposure: number; vignette: number;
  temperature: number; vibrance: number;
}
export interface PaintFilterMessage {
  tint?: number; shadows?: number; highlights?: number; detail?: number; exposure?: number; vignette?: number;
  temperature?: number; vibrance?: number; contrast?: number; brightness?: number;
}
export interface Paint {
  type?: Enums.PaintType; color?: Color; opacity?: number; visible?: boolean; blendMode?: Enums.BlendMode;
  stops?: ColorStop[]; transform?: Matrix; image?: Image; imageThumbnail?: Image; animatedImage?: Image;
  animationFrame?: number; imageScaleMode?: Enums.ImageScaleMode; imageShouldColorManage?: boolean; rotation?: number;
  scale?: number; filterColorAdjust?: FilterColorAdjust; paintFilter?: PaintFilterMessage; emojiCodePoints?: number[];
  video?: Video; originalImageWidth?: number; originalImageHeight?: number; opacityVar?: VariableData;
  colorVar?: VariableData; imageVar?: VariableData; stopsVar?: ColorStopVar[]; thumbHashBase64?: string;
  thumbHash?: Uint8Array; sourceNodeId?: GUID; spacing?: number; patternSpacing?: Vector;
  patternTileType?: Enums.PatternTileType; verticalAlignment?: Enums.PatternAlignment;
  horizontalAlignment?: Enums.PatternAlignment; id?: GUID; altText?: string; noiseType?: Enums.NoiseType;
  density?: number; noiseSize?: Vector; customEffectId?: CodeComponentId;
  componentPropAssignments?: ComponentPropAssignment[];
}
export interface FontMetaData {
  key?: FontName; fontLineHeight?: number; fontDigest?: Uint8Array; fontStyle?: Enums.FontStyle; fontWeight?: number;
}
export interface FontVariation { axisTag?: number; axisName?: string; value?: number; }
export interface TextData {
  characters?: string; characterStyleIDs?: number[]; styleOverrideTable?: NodeChange[]; lines?: TextLineData[];
  layoutVersion?: number; fallbackFonts?: FontName[]; minContentHeight?: number; layoutSize?: Vector;
  baselines?: Baseline[]; glyphs?: Glyph[]; decorations?: Decoration[]; blockquotes?: Blockquote[];
  fontMetaData?: FontMetaData[]; hyperlinkBoxes?: HyperlinkBox[]; truncationStartIndex?: number;
  truncatedHeight?: number; logicalIndexToCharacterOffsetMap?: number[]; mentionBoxes?: MentionBox[];
  derivedLines?: DerivedTextLineData[];
}
export interface DerivedTextData {
  layoutSize?: Vector; baselines?: Baseline[]; glyphs?: Glyph[]; decorations?: Decoration[];
  blockquotes?: Blockquote[]; fontMetaData?: FontMetaData[]; hyperlinkBoxes?: HyperlinkBox[];
  truncationStartIndex?: number; truncatedHeight?: number; logicalIndexToCharacterOffsetMap?: number[];
  mentionBoxes?: MentionBox[]; derivedLines?: DerivedTextLineData[];
}
export interface HyperlinkBox {
  bounds?: Rect; url?: string; guid?: GUID; cmsTarget?: CMSItemPageTarget; openInNewTab?: boolean;
  hyperlinkID?: number;
}
export interface MentionBox {
  bounds?: Rect; startIndex?: number; endIndex?: number; isValid?: boolean; mentionKey?: number;
}
export interface Baseline {
  position?: Vector; width?: number; lineY?: number; lineHeight?: number; lineAscent?: number;
  ignoreLeadingTrim?: number; firstCharacter?: number; endCharacter?: number;
}
export interface Glyph {
  commandsBlob?: number; position?: Vector; styleID?: number; fontSize?: number; firstCharacter?: number;
  advance?: number; emojiCodePoints?: number[]; emojiImageSet?: Enums.EmojiImageSet; rotation?: number;
}
export interface Decoration { rects?: Rect[]; styleID?: number; }
export interface Blockquote { verticalBar?: Rect; quoteMarkBounds?: Rect; styleID?: number; }
export interface VectorData {
  vectorNetworkBlob?: number; normalizedSize?: Vector; styleOverrideTable?: NodeChange[];
}
export interface TextPathStart { tValue?: number; forward?: boolean; }
export interface GUIDPath { guids?: GUID[]; }
export interface SymbolData { symbolID?: GUID; symbolOverrides?: NodeChange[]; uniformScaleFactor?: number; }
export interface NodeGenerationData {
  overrides?: NodeChange[]; useFineGrainedSyncing?: boolean; diffOnlyRemovals?: NodeChange[];
}
export interface DerivedImmutableFrameData { overrides?: NodeChange[]; version?: number; }
export interface AssetRef { key?: string; version?: string; }
export interface StyleId { guid?: GUID; assetRef?: AssetRef; }
export interface SymbolId { guid?: GUID; assetRef?: AssetRef; }
export interface VariableID { guid?: GUID; assetRef?: AssetRef; }
export interface VariableSetID { guid?: GUID; assetRef?: AssetRef; }
export interface ThemeID { guid?: GUID; assetRef?: AssetRef; }
export interface CodeComponentId { guid?: GUID; assetRef?: AssetRef; }
export interface SlideThemeProps {
  themeVersion?: string; variableSetId?: VariableSetID; textStyleIds?: StyleId[];
  isTextColorManuallySelected?: boolean; isBorderColorManuallySelected?: boolean; subscribedThemeRef?: AssetRef;
  schemaVersion?: number; isGeneratedFromDesign?: boolean;
}
export interface SlideThemeMap { entries?: SlideThemeMapEntry[]; }
export interface SlideThemeMapEntry { themeId?: ThemeID; themeProps?: SlideThemeProps; }
export interface Effect {
  type?: Enums.EffectType; offset?: Vector; radius?: number; visible?: boolean; blendMode?: Enums.BlendMode;
  spread?: number; showShadowBehindNode?: boolean; radiusVar?: VariableData; colorVar?: VariableData;
  spreadVar?: VariableData; xVar?: VariableData; yVar?: VariableData; count?: number; repeatType?: Enums.RepeatType;
  axis?: Enums.EffectAxis; unitType?: Enums.UnitType; order?: Enums.RepeatOrder; blurOpType?: Enums.BlurOpType;
  startOffset?: Vector; endOffset?: Vector; startRadius?: number; color?: Color; secondaryColor?: Color;
  noiseSize?: Vector; seed?: number; clipToShape?: boolean; density?: number; noiseType?: Enums.NoiseType;
  opacity?: number; refractionRadius?: number; specularAngle?: number; specularIntensity?: number; bevelSize?: number;
  chromaticAberration?: number; reflectionDistance?: number; refractionIntensity?: number;
  refractionRadiusVar?: VariableData; specularAngleVar?: VariableData; specularIntensityVar?: VariableData;
  chromaticAberrationVar?: VariableData; splayVar?: VariableData; refractionIntensityVar?: VariableData;
  customEffectId?: CodeComponentId; componentPropAssignments?: ComponentPropAssignment[];
  startRadiusVar?: VariableData; startOffsetXVar?: VariableData; startOffsetYVar?: VariableData;
  endOffsetXVar?: VariableData; endOffsetYVar?: VariableData; noiseSizeXVar?: VariableData;
  noiseSizeYVar?: VariableData; densityVar?: VariableData; effectOpacityVar?: VariableData;
  secondaryColorVar?: VariableData; id?: GUID;
}
export interface TransitionInfo { type?: Enums.TransitionType; duration?: number; }
export interface ExportSettings {
  suffix?: string; imageType?: Enums.ImageType; constraint?: ExportConstraint; svgDataName?: boolean;
  svgIDMode?: Enums.ExportSVGIDMode; svgOutlineText?: boolean; contentsOnly?: boolean; svgForceStrokeMasks?: boolean;
  useAbsoluteBounds?: boolean; colorProfile?: Enums.ExportColorProfile; quality?: number; useBicubicSampler?: boolean;
  frameRate?: number; loopCount?: number; backgroundType?: Enums.ExportBackgroundType;
}
export interface LayoutGrid {
  type?: Enums.LayoutGridType; axis?: Enums.Axis; visible?: boolean; numSections?: number; offset?: number;
  sectionSize?: number; gutterSize?: number; color?: Color; pattern?: Enums.LayoutGridPattern;
  numSectionsVar?: VariableData; offsetVar?: VariableData; sectionSizeVar?: VariableData;
  gutterSizeVar?: VariableData;
}
export interface Guide { axis?: Enums.Axis; offset?: number; guid?: GUID; }
export interface Path { windingRule?: Enums.WindingRule; commandsBlob?: number; styleID?: number; }
export interface ScatterStrokeSettings {
  gap?: number; wiggle?: number; angularJitter?: number; rotation?: number; sizeJitter?: number;
}
export interface ArcData { startingAngle?: number; endingAngle?: number; innerRadius?: number; }
export interface SymbolLink { uri?: string; displayName?: string; displayText?: string; }
export interface PluginData { pluginID?: string; value?: string; key?: string; }
export interface PluginRelaunchData {
  pluginID?: string; message?: string; command?: string; isDeleted?: boolean; customToolId?: CodeComponentId;
}
export interface AnnotationCategoryCustom {
  color?: Enums.AnnotationCategoryColor; customColor?: Color; label?: string;
}
export interface AnnotationCategory {
  id?: GUID; preset?: Enums.AnnotationCategoryPreset; custom?: AnnotationCategoryCustom;
}
export interface AnnotationCategories { version?: number; items?: AnnotationCategory[]; }
export interface EditInfo { timestampIso8601?: string; userId?: string; lastEditedAt?: number; createdAt?: number; }
export interface SectionStatusInfo {
  status?: Enums.SectionStatus; lastUpdateUnixTimestamp?: number; description?: string; userId?: string;
  prevStatus?: Enums.SectionStatus;
}
export interface VariableDataMap { entries?: VariableDataMapEntry[]; }
export interface VariableDataMapEntry {
  nodeField?: number; variableData?: VariableData; variableField?: Enums.VariableField;
}
export interface VariableModeBySetMap { entries?: VariableModeBySetMapEntry[]; }
export interface VariableModeBySetMapEntry {
  variableSetID?: VariableSetID; variableModeID?: GUID; variableSetExtensionID?: VariableSetID;
}
export interface CodeSyntaxMap { entries?: CodeSyntaxMapEntry[]; }
export interface CodeSyntaxMapEntry { platform?: Enums.CodeSyntaxPlatform; value?: string; }
export interface GUIDPositionMap { entries?: GUIDPositionMapEntry[]; }
export interface GUIDPositionMapEntry { id?: GUID; position?: string; }
export interface GUIDGridTrackSizeMap { entries?: GUIDGridTrackSizeMapEntry[]; }
export interface GUIDGridTrackSizeMapEntry { id?: GUID; trackSize?: GridTrackSize; }
export interface GridTrackSize { minSizing?: GridTrackSizingFunction; maxSizing?: GridTrackSizingFunction; }
export interface GridTrackSizingFunction { type?: Enums.GridTrackSizingType; value?: number; }
export interface ComponentPropRef {
  nodeField?: number; defID?: GUID; zombieFallbackName?: string;
  componentPropNodeField?: Enums.ComponentPropNodeField; isDeleted?: boolean;
}
export interface ComponentPropAssignment {
  defID?: GUID; value?: ComponentPropValue; varValue?: VariableData; legacyDerivedTextData?: DerivedTextData;
}
export interface ComponentPropDef {
  id?: GUID; name?: string; initialValue?: ComponentPropValue; sortPosition?: string; parentPropDefId?: GUID;
  type?: Enums.ComponentPropType; isDeleted?: boolean; preferredValues?: ComponentPropPreferredValues;
  varValue?: VariableData; parameterConfig?: ParameterConfig; description?: string; slotPropConfig?: SlotPropConfig;
  colorArrayConfig?: ColorArrayConfig;
}
export interface ComponentPropValue {
  boolValue?: boolean; textValue?: TextData; guidValue?: GUID; floatValue?: number; easingData?: EasingData;
  vectorValue?: Vector; lineValue?: Line; circleValue?: Circle; rotation3DValue?: Rotation3D;
  circlePointValue?: CirclePoint; gradientValue?: Gradient; colorPointValue?: ColorPoint;
}
export interface ComponentPropPreferredValues {
  stringValues?: string[]; instanceSwapValues?: InstanceSwapPreferredValue[];
}
export interface ParameterConfig {
  numberPropConfig?: NumberPropConfig; control?: Enums.ParameterConfigControl; sliderConfig?: SliderConfig;
  label?: VariableData; inputConfig?: InputConfig; selectConfig?: SelectConfig; pointConfig?: PointConfig;
  lineConfig?: LineConfig; pointRadiusConfig?: PointRadiusConfig; rotation3DConfig?: Rotation3DConfig;
  circlePointConfig?: CirclePointConfig; colorPointConfig?: ColorPointConfig; showDividerAbove?: boolean;
}
export interface InputConfig { unit?: VariableData; min?: VariableData; max?: VariableData; }
export interface SliderConfig { min?: VariableData; max?: VariableData; step?: VariableData; unit?: VariableData; }
export interface PointConfig { mode?: Enums.PointMode; unit?: Enums.NumberUnits; }
export interface Line { a?: Vector; b?: Vector; }
export interface LineConfig { mode?: Enums.PointMode; unit?: Enums.NumberUnits; }
export interface Circle { center?: Vector; radius?: number; }
export interface PointRadiusConfig {
  mode?: Enums.PointMode; positionUnit?: Enums.NumberUnits; radiusUnit?: Enums.NumberUnits; minRadius?: number;
  maxRadius?: number;
}
export interface Rotation3D { x?: number; y?: number; z?: number; translateZ?: number; }
export interface Rotation3DConfig { mode?: Enums.PointMode; }
export interface CirclePoint { center?: Vector; radius?: number; angle?: number; }
export interface CirclePointConfig {
  mode?: Enums.PointMode; positionUnit?: Enums.NumberUnits; radiusUnit?: Enums.NumberUnits; minRadius?: number;
  maxRadius?: number;
}
export interface ColorPoint { point?: Vector; color?: VariableData; }
export interface ColorPointConfig { mode?: Enums.PointMode; unit?: Enums.NumberUnits; }
export interface Gradient { stops?: GradientStop[]; }
export interface GradientStop { position?: number; color?: VariableData; }
export interface SelectOption { value?: VariableData; label?: string; }
export interface SelectConfig { options?: SelectOption[]; }
export interface ColorArrayConfig { minLength?: number; maxLength?: number; }
export interface SlotPropConfig {
  stretchChildOnInsert?: boolean; displayByDefault?: boolean; minChildren?: number; maxChildren?: number;
  allowPreferredValuesOnly?: boolean;
}
export interface NumberPropConfig {
  control?: Enums.ParameterConfigControl; min?: VariableData; max?: VariableData; step?: VariableData;
}
export interface InstanceSwapPreferredValue { type?: Enums.InstanceSwapPreferredValueType; key?: string; }
export interface StateGroupPropertyValueOrder { property?: string; values?: string[]; }
export interface VariantPropSpec { propDefId?: GUID; value?: string; }
export interface TextLineData {
  lineType?: Enums.LineType; styleId?: number; indentationLevel?: number;
  sourceDirectionality?: Enums.SourceDirectionality; directionality?: Enums.Directionality;
  directionalityIntent?: Enums.DirectionalityIntent; downgradeStyleId?: number; consistencyStyleId?: number;
  listStartOffset?: number; isFirstLineOfList?: boolean;
}
export interface DerivedTextLineData { directionality?: Enums.Directionality; }
export interface PrototypeInteraction {
  id?: GUID; event?: PrototypeEvent; actions?: PrototypeAction[]; isDeleted?: boolean;
  stateManagementVersion?: number;
}
export interface PrototypeEvent {
  interactionType?: Enums.InteractionType; interactionMaintained?: boolean; interactionDuration?: number;
  keyTrigger?: KeyTrigger; voiceEventPhrase?: string; transitionTimeout?: number; mediaHitTime?: number;
}
export interface PrototypeVariableTarget { id?: VariableID; nodeFieldAlias?: NodeFieldAlias; }
export interface ConditionalActions { actions?: PrototypeAction[]; condition?: VariableData; }
export interface PrototypeAction {
  transitionNodeID?: GUID; transitionType?: Enums.TransitionType; transitionDuration?: number;
  easingType?: Enums.EasingType; transitionTimeout?: number; transitionShouldSmartAnimate?: boolean;
  connectionType?: Enums.ConnectionType; overlayRelativePosition?: Vector; navigationType?: Enums.NavigationType;
  transitionPreserveScroll?: boolean; easingFunction?: number[]; extraScrollOffset?: Vector;
  transitionResetScrollPosition?: boolean; transitionResetInteractiveComponents?: boolean;
  transitionOverridesEnabled?: boolean; connectionURL?: string; openUrlInNewTab?: boolean; linkParam?: VariableData;
  cmsTarget?: CMSItemPageTarget; targetVariableID?: GUID; targetVariableValue?: VariableAnyValue;
  targetVariable?: PrototypeVariableTarget; targetVariableData?: VariableData; mediaAction?: Enums.MediaAction;
  transitionResetVideoPosition?: boolean; mediaSkipToTime?: number; mediaSkipByAmount?: number;
  mediaPlaybackRate?: number; conditions?: VariableData[]; conditionalActions?: ConditionalActions[];
  targetVariableSetID?: VariableSetID; targetVariableModeID?: GUID; targetVariableSetKey?: string;
  variableSetTargetExtensionId?: VariableSetID; animationType?: Enums.AnimationType; animationTargetId?: GUID;
  animationPhase?: Enums.AnimationPhase; animationState?: AnimationState; simpleLink?: boolean;
  animationTimelineAction?: Enums.AnimationTimelineAction; animationTimelineDefId?: GUID;
  animationSkipToTime?: number;
}
export interface AnimationState { opacity?: number; transform?: Matrix; }
export interface KeyTrigger { keyCodes?: number[]; triggerDevice?: Enums.TriggerDevice; }
export interface Hyperlink { url?: string; guid?: GUID; cmsTarget?: CMSItemPageTarget; openInNewTab?: boolean; }
export interface CMSItemPageTarget { nodeId?: GUID; cmsItemId?: string; fieldSchemaId?: string; }
export interface VariableAnyValue {
  boolValue?: boolean; textValue?: string; floatValue?: number; alias?: VariableID; colorValue?: Color;
  expressionValue?: Expression; mapValue?: VariableMap; symbolIdValue?: SymbolId; fontStyleValue?: VariableFontStyle;
  textDataValue?: TextData; nodeFieldAliasValue?: NodeFieldAlias; cmsAliasValue?: CMSAlias;
  propRefValue?: PropRefValue; imageValue?: ImageParameterValue; managedStringAliasValue?: ManagedStringAlias;
  linkValue?: Hyperlink; jsRuntimeAliasValue?: JsRuntimeAlias; slotContentIdValue?: SlotContentId;
  keyframeTrackIdValue?: KeyframeTrackId; keyframeTrackParameterValue?: KeyframeTrackParameterValue;
  easingValue?: EasingData; vectorValue?: Vector; colorArrayValue?: ColorArray; lineValue?: Line;
  circleValue?: Circle; rotation3DValue?: Rotation3D; circlePointValue?: CirclePoint; gradientValue?: Gradient;
  colorPointValue?: ColorPoint;
}
export interface Expression { expressionFunction?: Enums.ExpressionFunction; expressionArguments?: VariableData[]; }
export interface VariableMapValue { key?: string; value?: VariableData; guidKey?: GUID; }
export interface VariableMap { values?: VariableMapValue[]; }
export interface ColorArray { colors?: VariableData[]; }
export interface VariableFontStyle { asString?: VariableData; asFloat?: VariableData; asVariations?: VariableData; }
export interface ImageParameterValue {
  image?: Image; imageThumbnail?: Image; animatedImage?: Image; altText?: string; originalImageHeight?: number;
  originalImageWidth?: number; animationFrame?: number;
}
export interface NodeFieldAlias {
  stablePathToNode?: GUIDPath; nodeField?: Enums.NodeFieldAliasType; indexOrKey?: string;
}
export interface CMSAlias { collectionId?: string; itemId?: string; fieldId?: string; type?: Enums.VariableDataType; }
export interface JsRuntimeAlias { lookupKey?: string; }
export interface PropRefValue { defId?: GUID; }
export interface ManagedStringId { guid?: GUID; assetRef?: AssetRef; }
export interface ManagedStringPlaceholderMapEntry { key?: string; value?: string; }
export interface SlotContentId { guid?: GUID; }
export interface ManagedStringAlias {
  managedStringId?: ManagedStringId; placeholderValues?: ManagedStringPlaceholderMapEntry[];
}
export interface KeyframeTrackId { guid?: GUID; assetRef?: AssetRef; }
export interface AnimationPresetId { guid?: GUID; assetRef?: AssetRef; }
export interface VariableData {
  value?: VariableAnyValue; dataType?: Enums.VariableDataType; resolvedDataType?: Enums.VariableResolvedDataType;
}
export interface VariableSetMode {
  id?: GUID; name?: string; sortPosition?: string; parentVariableSetId?: VariableSetID; parentModeId?: GUID;
}
export interface VariableDataValues { entries?: VariableDataValuesEntry[]; }
export interface VariableDataValuesEntry { modeID?: GUID; variableData?: VariableData; }
export interface ManualKeyframeTrackParameter { keyframeTrackId?: KeyframeTrackId; timelineDefId?: GUID; }
export interface AnimationPresetKeyframeTrackParameter {
  animationPresetId?: AnimationPresetId; keyframeTrackId?: KeyframeTrackId; timelineDefId?: GUID;
}
export interface KeyframeTrackAnyParameter {
  manual?: ManualKeyframeTrackParameter; animationPreset?: AnimationPresetKeyframeTrackParameter;
  animationStyleBindingId?: GUID;
}
export interface KeyframeTrackParameter {
  value?: KeyframeTrackAnyParameter; type?: Enums.KeyframeTrackParameterType;
}
export interface KeyframeTrackParameterValue { parameters?: KeyframeTrackParameter[]; }
export interface SpringParams { stiffness?: number; damping?: number; mass?: number; }
export interface TransitionEasingAnyValue { springEasing?: SpringParams; bezierEasing?: BezierHandles; }
export interface EasingData { easingType?: Enums.EasingType; easingValue?: TransitionEasingAnyValue; }
export interface OptionalVector { value?: Vector; }
export interface HandoffStatusMapEntry { guid?: GUID; handoffStatus?: SectionStatusInfo; }
export interface HandoffStatusMap { entries?: HandoffStatusMapEntry[]; }
export interface BezierHandles { p1x?: number; p1y?: number; p2x?: number; p2y?: number; }
