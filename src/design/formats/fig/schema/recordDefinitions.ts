/** The records that nodes are made of, in the syntax of kiwi. */
export const recordDefinitions = `
struct GUID { uint sessionID; uint localID; }
struct Color { float r; float g; float b; float a; }
struct Vector { float x; float y; }
struct Rect { float x; float y; float w; float h; }
struct ColorStop { Color color; float position; }
message ColorStopVar { Color color = 1; VariableData colorVar = 2; float position = 3; }
struct Matrix { float m00; float m01; float m02; float m10; float m11; float m12; }
struct ParentIndex { GUID guid; string position; }
struct Number { float value; NumberUnits units; }
struct FontName { string family; string style; string postscript; }
struct ExportConstraint { ExportConstraintType type; float value; }
struct Blob { byte[] bytes; }
message Image { byte[] hash = 1; string name = 2; uint dataBlob = 3; }
message Video { byte[] hash = 1; string s3Url = 2; }
struct FilterColorAdjust {
  float tint; float shadows; float highlights; float detail; float exposure; float vignette; float temperature;
  float vibrance;
}
message PaintFilterMessage {
  float tint = 1; float shadows = 2; float highlights = 3; float detail = 4; float exposure = 5; float vignette = 6;
  float temperature = 7; float vibrance = 8; float contrast = 9; float brightness = 10;
}
message Paint {
  PaintType type = 1; Color color = 2; float opacity = 3; bool visible = 4; BlendMode blendMode = 5;
  ColorStop[] stops = 6; Matrix transform = 7; Image image = 8; Image imageThumbnail = 9; Image animatedImage = 16;
  uint animationFrame = 17; ImageScaleMode imageScaleMode = 10; bool imageShouldColorManage = 22; float rotation = 11;
  float scale = 12; FilterColorAdjust filterColorAdjust = 13; PaintFilterMessage paintFilter = 14;
  uint[] emojiCodePoints = 15; Video video = 18; uint originalImageWidth = 19; uint originalImageHeight = 20;
  VariableData opacityVar = 38; VariableData colorVar = 21; VariableData imageVar = 31; ColorStopVar[] stopsVar = 23;
  string thumbHashBase64 = 24; byte[] thumbHash = 25; GUID sourceNodeId = 26; float spacing = 27;
  Vector patternSpacing = 37; PatternTileType patternTileType = 28; PatternAlignment verticalAlignment = 29;
  PatternAlignment horizontalAlignment = 30; GUID id = 32; string altText = 33; NoiseType noiseType = 34;
  float density = 35; Vector noiseSize = 36; CodeComponentId customEffectId = 39;
  ComponentPropAssignment[] componentPropAssignments = 40;
}
message FontMetaData {
  FontName key = 1; float fontLineHeight = 2; byte[] fontDigest = 3; FontStyle fontStyle = 4; int fontWeight = 5;
}
message FontVariation { uint axisTag = 1; string axisName = 2; float value = 3; }
message TextData {
  string characters = 1; uint[] characterStyleIDs = 2; NodeChange[] styleOverrideTable = 3; TextLineData[] lines = 12;
  uint layoutVersion = 8; FontName[] fallbackFonts = 10; float minContentHeight = 17; Vector layoutSize = 4;
  Baseline[] baselines = 5; Glyph[] glyphs = 6; Decoration[] decorations = 7; Blockquote[] blockquotes = 16;
  FontMetaData[] fontMetaData = 9; HyperlinkBox[] hyperlinkBoxes = 11; int truncationStartIndex = 13;
  float truncatedHeight = 14; float[] logicalIndexToCharacterOffsetMap = 15; MentionBox[] mentionBoxes = 18;
  DerivedTextLineData[] derivedLines = 19;
}
message DerivedTextData {
  Vector layoutSize = 1; Baseline[] baselines = 2; Glyph[] glyphs = 3; Decoration[] decorations = 4;
  Blockquote[] blockquotes = 5; FontMetaData[] fontMetaData = 6; HyperlinkBox[] hyperlinkBoxes = 7;
  int truncationStartIndex = 8; float truncatedHeight = 9; float[] logicalIndexToCharacterOffsetMap = 10;
  MentionBox[] mentionBoxes = 11; DerivedTextLineData[] derivedLines = 12;
}
message HyperlinkBox {
  Rect bounds = 1; string url = 2; GUID guid = 3; CMSItemPageTarget cmsTarget = 5; bool openInNewTab = 6;
  int hyperlinkID = 4;
}
message MentionBox { Rect bounds = 1; uint startIndex = 2; uint endIndex = 3; bool isValid = 4; uint mentionKey = 5; }
message Baseline {
  Vector position = 1; float width = 2; float lineY = 3; float lineHeight = 4; float lineAscent = 7;
  float ignoreLeadingTrim = 8; uint firstCharacter = 5; uint endCharacter = 6;
}
message Glyph {
  uint commandsBlob = 1; Vector position = 2; uint styleID = 3; float fontSize = 4; uint firstCharacter = 5;
  float advance = 6; uint[] emojiCodePoints = 7; EmojiImageSet emojiImageSet = 8; float rotation = 9;
}
message Decoration { Rect[] rects = 1; uint styleID = 2; }
message Blockquote { Rect verticalBar = 1; Rect quoteMarkBounds = 2; uint styleID = 3; }
message VectorData { uint vectorNetworkBlob = 1; Vector normalizedSize = 2; NodeChange[] styleOverrideTable = 3; }
message TextPathStart { float tValue = 1; bool forward = 2; }
message GUIDPath { GUID[] guids = 1; }
message SymbolData { GUID symbolID = 1; NodeChange[] symbolOverrides = 2; float uniformScaleFactor = 3; }
message NodeGenerationData { NodeChange[] overrides = 1; bool useFineGrainedSyncing = 2; NodeChange[] diffOnlyRemovals = 3; }
message DerivedImmutableFrameData { NodeChange[] overrides = 1; uint version = 2; }
message AssetRef { string key = 1; string version = 2; }
message StyleId { GUID guid = 1; AssetRef assetRef = 2; }
message SymbolId { GUID guid = 1; AssetRef assetRef = 2; }
message VariableID { GUID guid = 1; AssetRef assetRef = 2; }
message VariableSetID { GUID guid = 1; AssetRef assetRef = 2; }
message ThemeID { GUID guid = 1; AssetRef assetRef = 2; }
message CodeComponentId { GUID guid = 1; AssetRef assetRef = 2; }
message SlideThemeProps {
  string themeVersion = 1; VariableSetID variableSetId = 2; StyleId[] textStyleIds = 3;
  bool isTextColorManuallySelected = 4; bool isBorderColorManuallySelected = 5; AssetRef subscribedThemeRef = 6;
  uint schemaVersion = 7; bool isGeneratedFromDesign = 8;
}
message SlideThemeMap { SlideThemeMapEntry[] entries = 1; }
message SlideThemeMapEntry { ThemeID themeId = 1; SlideThemeProps themeProps = 2; }
message Effect {
  EffectType type = 1; Vector offset = 3; float radius = 4; bool visible = 5; BlendMode blendMode = 6;
  float spread = 7; bool showShadowBehindNode = 8; VariableData radiusVar = 9; VariableData colorVar = 10;
  VariableData spreadVar = 11; VariableData xVar = 12; VariableData yVar = 13; uint count = 14;
  RepeatType repeatType = 15; EffectAxis axis = 16; UnitType unitType = 17; RepeatOrder order = 18;
  BlurOpType blurOpType = 19; Vector startOffset = 20; Vector endOffset = 28; float startRadius = 21; Color color = 2;
  Color secondaryColor = 24; Vector noiseSize = 22; uint seed = 29; bool clipToShape = 23; float density = 25;
  NoiseType noiseType = 26; float opacity = 27; float refractionRadius = 30; float specularAngle = 31;
  float specularIntensity = 32; float bevelSize = 33; float chromaticAberration = 34; float reflectionDistance = 35;
  float refractionIntensity = 36; VariableData refractionRadiusVar = 37; VariableData specularAngleVar = 38;
  VariableData specularIntensityVar = 39; VariableData chromaticAberrationVar = 40; VariableData splayVar = 41;
  VariableData refractionIntensityVar = 42; CodeComponentId customEffectId = 43;
  ComponentPropAssignment[] componentPropAssignments = 44; VariableData startRadiusVar = 45;
  VariableData startOffsetXVar = 46; VariableData startOffsetYVar = 47; VariableData endOffsetXVar = 48;
  VariableData endOffsetYVar = 49; VariableData noiseSizeXVar = 50; VariableData noiseSizeYVar = 51;
  VariableData densityVar = 52; VariableData effectOpacityVar = 53; VariableData secondaryColorVar = 54; GUID id = 55;
}
message TransitionInfo { TransitionType type = 1; float duration = 2; }
message ExportSettings {
  string suffix = 1; ImageType imageType = 2; ExportConstraint constraint = 3; bool svgDataName = 4;
  ExportSVGIDMode svgIDMode = 5; bool svgOutlineText = 6; bool contentsOnly = 7; bool svgForceStrokeMasks = 8;
  bool useAbsoluteBounds = 9; ExportColorProfile colorProfile = 10; float quality = 11; bool useBicubicSampler = 12;
  int frameRate = 13; int loopCount = 14; ExportBackgroundType backgroundType = 15;
}
message LayoutGrid {
  LayoutGridType type = 1; Axis axis = 2; bool visible = 3; int numSections = 4; float offset = 5;
  float sectionSize = 6; float gutterSize = 7; Color color = 8; LayoutGridPattern pattern = 9;
  VariableData numSectionsVar = 10; VariableData offsetVar = 11; VariableData sectionSizeVar = 12;
  VariableData gutterSizeVar = 13;
}
message Guide { Axis axis = 1; float offset = 2; GUID guid = 3; }
message Path { WindingRule windingRule = 1; uint commandsBlob = 2; uint styleID = 3; }
message ScatterStrokeSettings {
  float gap = 1; float wiggle = 2; float angularJitter = 3; float rotation = 4; float sizeJitter = 5;
}
message ArcData { float startingAngle = 1; float endingAngle = 2; float innerRadius = 3; }
message SymbolLink { string uri = 1; string displayName = 2; string displayText = 3; }
message PluginData { string pluginID = 1; string value = 2; string key = 3; }
message PluginRelaunchData {
  string pluginID = 1; string message = 2; string command = 3; bool isDeleted = 4; CodeComponentId customToolId = 5;
}
message AnnotationCategoryCustom { AnnotationCategoryColor color = 1; Color customColor = 2; string label = 3; }
message AnnotationCategory { GUID id = 1; AnnotationCategoryPreset preset = 2; AnnotationCategoryCustom custom = 3; }
message AnnotationCategories { uint version = 1; AnnotationCategory[] items = 2; }
message EditInfo { string timestampIso8601 = 1; string userId = 2; uint lastEditedAt = 3; uint createdAt = 4; }
message SectionStatusInfo {
  SectionStatus status = 1; uint lastUpdateUnixTimestamp = 2; string description = 3; string userId = 4;
  SectionStatus prevStatus = 5;
}
message VariableDataMap { VariableDataMapEntry[] entries = 1; }
message VariableDataMapEntry { uint nodeField = 1; VariableData variableData = 2; VariableField variableField = 3; }
message VariableModeBySetMap { VariableModeBySetMapEntry[] entries = 1; }
message VariableModeBySetMapEntry {
  VariableSetID variableSetID = 1; GUID variableModeID = 2; VariableSetID variableSetExtensionID = 3;
}
message CodeSyntaxMap { CodeSyntaxMapEntry[] entries = 1; }
message CodeSyntaxMapEntry { CodeSyntaxPlatform platform = 1; string value = 2; }
message GUIDPositionMap { GUIDPositionMapEntry[] entries = 1; }
message GUIDPositionMapEntry { GUID id = 1; string position = 2; }
message GUIDGridTrackSizeMap { GUIDGridTrackSizeMapEntry[] entries = 1; }
message GUIDGridTrackSizeMapEntry { GUID id = 1; GridTrackSize trackSize = 2; }
message GridTrackSize { GridTrackSizingFunction minSizing = 1; GridTrackSizingFunction maxSizing = 2; }
message GridTrackSizingFunction { GridTrackSizingType type = 1; float value = 2; }
message ComponentPropRef {
  uint nodeField = 1; GUID defID = 2; string zombieFallbackName = 3;
  ComponentPropNodeField componentPropNodeField = 4; bool isDeleted = 5;
}
message ComponentPropAssignment {
  GUID defID = 1; ComponentPropValue value = 2; VariableData varValue = 3; DerivedTextData legacyDerivedTextData = 4;
}
message ComponentPropDef {
  GUID id = 1; string name = 2; ComponentPropValue initialValue = 3; string sortPosition = 4;
  GUID parentPropDefId = 5; ComponentPropType type = 6; bool isDeleted = 7;
  ComponentPropPreferredValues preferredValues = 8; VariableData varValue = 9; ParameterConfig parameterConfig = 10;
  string description = 11; SlotPropConfig slotPropConfig = 12; ColorArrayConfig colorArrayConfig = 13;
}
message ComponentPropValue {
  bool boolValue = 1; TextData textValue = 2; GUID guidValue = 3; float floatValue = 4; EasingData easingData = 5;
  Vector vectorValue = 6; Line lineValue = 7; Circle circleValue = 8; Rotation3D rotation3DValue = 9;
  CirclePoint circlePointValue = 10; Gradient gradientValue = 11; ColorPoint colorPointValue = 12;
}
message ComponentPropPreferredValues {
  string[] stringValues = 1; InstanceSwapPreferredValue[] instanceSwapValues = 2;
}
message ParameterConfig {
  NumberPropConfig numberPropConfig = 1; ParameterConfigControl control = 2; SliderConfig sliderConfig = 3;
  VariableData label = 4; InputConfig inputConfig = 5; SelectConfig selectConfig = 6; PointConfig pointConfig = 7;
  LineConfig lineConfig = 8; PointRadiusConfig pointRadiusConfig = 9; Rotation3DConfig rotation3DConfig = 10;
  CirclePointConfig circlePointConfig = 11; ColorPointConfig colorPointConfig = 12; bool showDividerAbove = 13;
}
message InputConfig { VariableData unit = 1; VariableData min = 2; VariableData max = 3; }
message SliderConfig { VariableData min = 1; VariableData max = 2; VariableData step = 3; VariableData unit = 4; }
message PointConfig { PointMode mode = 1; NumberUnits unit = 2; }
message Line { Vector a = 1; Vector b = 2; }
message LineConfig { PointMode mode = 1; NumberUnits unit = 2; }
message Circle { Vector center = 1; float radius = 2; }
message PointRadiusConfig {
  PointMode mode = 1; NumberUnits positionUnit = 2; NumberUnits radiusUnit = 3; float minRadius = 4;
  float maxRadius = 5;
}
message Rotation3D { float x = 1; float y = 2; float z = 3; float translateZ = 4; }
message Rotation3DConfig { PointMode mode = 1; }
message CirclePoint { Vector center = 1; float radius = 2; float angle = 3; }
message CirclePointConfig {
  PointMode mode = 1; NumberUnits positionUnit = 2; NumberUnits radiusUnit = 3; float minRadius = 4;
  float maxRadius = 5;
}
message ColorPoint { Vector point = 1; VariableData color = 2; }
message ColorPointConfig { PointMode mode = 1; NumberUnits unit = 2; }
message Gradient { GradientStop[] stops = 1; }
message GradientStop { float position = 1; VariableData color = 2; }
message SelectOption { VariableData value = 1; string label = 2; }
message SelectConfig { SelectOption[] options = 1; }
message ColorArrayConfig { uint minLength = 1; uint maxLength = 2; }
message SlotPropConfig {
  bool stretchChildOnInsert = 1; bool displayByDefault = 2; uint minChildren = 3; uint maxChildren = 4;
  bool allowPreferredValuesOnly = 5;
}
message NumberPropConfig {
  ParameterConfigControl control = 1; VariableData min = 2; VariableData max = 3; VariableData step = 4;
}
message InstanceSwapPreferredValue { InstanceSwapPreferredValueType type = 1; string key = 2; }
message StateGroupPropertyValueOrder { string property = 1; string[] values = 2; }
message VariantPropSpec { GUID propDefId = 1; string value = 2; }
message TextLineData {
  LineType lineType = 1; int styleId = 10; int indentationLevel = 2; SourceDirectionality sourceDirectionality = 9;
  Directionality directionality = 3; DirectionalityIntent directionalityIntent = 4; int downgradeStyleId = 5;
  int consistencyStyleId = 6; int listStartOffset = 7; bool isFirstLineOfList = 8;
}
message DerivedTextLineData { Directionality directionality = 1; }
message PrototypeInteraction {
  GUID id = 1; PrototypeEvent event = 2; PrototypeAction[] actions = 3; bool isDeleted = 4;
  int stateManagementVersion = 5;
}
message PrototypeEvent {
  InteractionType interactionType = 1; bool interactionMaintained = 2; float interactionDuration = 3;
  KeyTrigger keyTrigger = 4; string voiceEventPhrase = 5; float transitionTimeout = 6; float mediaHitTime = 7;
}
message PrototypeVariableTarget { VariableID id = 1; NodeFieldAlias nodeFieldAlias = 2; }
message ConditionalActions { PrototypeAction[] actions = 1; VariableData condition = 2; }
message PrototypeAction {
  GUID transitionNodeID = 1; TransitionType transitionType = 2; float transitionDuration = 3;
  EasingType easingType = 4; float transitionTimeout = 5; bool transitionShouldSmartAnimate = 6;
  ConnectionType connectionType = 7; Vector overlayRelativePosition = 9; NavigationType navigationType = 10;
  bool transitionPreserveScroll = 11; float[] easingFunction = 12; Vector extraScrollOffset = 13;
  bool transitionResetScrollPosition = 25; bool transitionResetInteractiveComponents = 26;
  bool transitionOverridesEnabled = 42; string connectionURL = 8; bool openUrlInNewTab = 18;
  VariableData linkParam = 34; CMSItemPageTarget cmsTarget = 35; GUID targetVariableID = 14;
  VariableAnyValue targetVariableValue = 15; PrototypeVariableTarget targetVariable = 19;
  VariableData targetVariableData = 20; MediaAction mediaAction = 16; bool transitionResetVideoPosition = 17;
  float mediaSkipToTime = 21; float mediaSkipByAmount = 22; float mediaPlaybackRate = 36;
  VariableData[] conditions = 23; ConditionalActions[] conditionalActions = 24;
  VariableSetID targetVariableSetID = 27; GUID targetVariableModeID = 28; string targetVariableSetKey = 29;
  VariableSetID variableSetTargetExtensionId = 38; AnimationType animationType = 30; GUID animationTargetId = 31;
  AnimationPhase animationPhase = 32; AnimationState animationState = 33; bool simpleLink = 37;
  AnimationTimelineAction animationTimelineAction = 39; GUID animationTimelineDefId = 41;
  float animationSkipToTime = 40;
}
message AnimationState { float opacity = 1; Matrix transform = 2; }
message KeyTrigger { int[] keyCodes = 1; TriggerDevice triggerDevice = 2; }
message Hyperlink { string url = 1; GUID guid = 2; CMSItemPageTarget cmsTarget = 4; bool openInNewTab = 3; }
message CMSItemPageTarget { GUID nodeId = 1; string cmsItemId = 2; string fieldSchemaId = 3; }
message VariableAnyValue {
  bool boolValue = 1; string textValue = 2; float floatValue = 3; VariableID alias = 4; Color colorValue = 5;
  Expression expressionValue = 6; VariableMap mapValue = 7; SymbolId symbolIdValue = 8;
  VariableFontStyle fontStyleValue = 9; TextData textDataValue = 10; NodeFieldAlias nodeFieldAliasValue = 11;
  CMSAlias cmsAliasValue = 12; PropRefValue propRefValue = 13; ImageParameterValue imageValue = 14;
  ManagedStringAlias managedStringAliasValue = 15; Hyperlink linkValue = 16; JsRuntimeAlias jsRuntimeAliasValue = 17;
  SlotContentId slotContentIdValue = 18; KeyframeTrackId keyframeTrackIdValue = 19;
  KeyframeTrackParameterValue keyframeTrackParameterValue = 20; EasingData easingValue = 21; Vector vectorValue = 22;
  ColorArray colorArrayValue = 23; Line lineValue = 24; Circle circleValue = 25; Rotation3D rotation3DValue = 26;
  CirclePoint circlePointValue = 27; Gradient gradientValue = 28; ColorPoint colorPointValue = 29;
}
message Expression { ExpressionFunction expressionFunction = 1; VariableData[] expressionArguments = 2; }
message VariableMapValue { string key = 1; VariableData value = 2; GUID guidKey = 3; }
message VariableMap { VariableMapValue[] values = 1; }
message ColorArray { VariableData[] colors = 1; }
message VariableFontStyle { VariableData asString = 1; VariableData asFloat = 2; VariableData asVariations = 3; }
message ImageParameterValue {
  Image image = 1; Image imageThumbnail = 2; Image animatedImage = 6; string altText = 3;
  uint originalImageHeight = 4; uint originalImageWidth = 5; uint animationFrame = 7;
}
message NodeFieldAlias { GUIDPath stablePathToNode = 1; NodeFieldAliasType nodeField = 2; string indexOrKey = 3; }
message CMSAlias { string collectionId = 1; string itemId = 2; string fieldId = 3; VariableDataType type = 4; }
message JsRuntimeAlias { string lookupKey = 1; }
message PropRefValue { GUID defId = 1; }
message ManagedStringId { GUID guid = 1; AssetRef assetRef = 2; }
message ManagedStringPlaceholderMapEntry { string key = 1; string value = 2; }
message SlotContentId { GUID guid = 1; }
message ManagedStringAlias {
  ManagedStringId managedStringId = 1; ManagedStringPlaceholderMapEntry[] placeholderValues = 2;
}
message KeyframeTrackId { GUID guid = 1; AssetRef assetRef = 2; }
message AnimationPresetId { GUID guid = 1; AssetRef assetRef = 2; }
message VariableData {
  VariableAnyValue value = 1; VariableDataType dataType = 2; VariableResolvedDataType resolvedDataType = 3;
}
message VariableSetMode {
  GUID id = 1; string name = 2; string sortPosition = 3; VariableSetID parentVariableSetId = 4; GUID parentModeId = 5;
}
message VariableDataValues { VariableDataValuesEntry[] entries = 1; }
message VariableDataValuesEntry { GUID modeID = 1; VariableData variableData = 2; }
message ManualKeyframeTrackParameter { KeyframeTrackId keyframeTrackId = 1; GUID timelineDefId = 2; }
message AnimationPresetKeyframeTrackParameter {
  AnimationPresetId animationPresetId = 1; KeyframeTrackId keyframeTrackId = 2; GUID timelineDefId = 3;
}
message KeyframeTrackAnyParameter {
  ManualKeyframeTrackParameter manual = 1; AnimationPresetKeyframeTrackParameter animationPreset = 2;
  GUID animationStyleBindingId = 3;
}
message KeyframeTrackParameter { KeyframeTrackAnyParameter value = 1; KeyframeTrackParameterType type = 2; }
message KeyframeTrackParameterValue { KeyframeTrackParameter[] parameters = 1; }
message SpringParams { float stiffness = 1; float damping = 2; float mass = 3; }
message TransitionEasingAnyValue { SpringParams springEasing = 1; BezierHandles bezierEasing = 2; }
message EasingData { EasingType easingType = 1; TransitionEasingAnyValue easingValue = 2; }
message OptionalVector { Vector value = 1; }
message HandoffStatusMapEntry { GUID guid = 1; SectionStatusInfo handoffStatus = 2; }
message HandoffStatusMap { HandoffStatusMapEntry[] entries = 1; }
message BezierHandles { float p1x = 1; float p1y = 2; float p2x = 3; float p2y = 4; }
`;
