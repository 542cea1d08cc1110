// biome-ignore-all format: one field to a line would make this ten times as long

export type MessageType =
  | 'JOIN_START' | 'NODE_CHANGES' | 'USER_CHANGES' | 'JOIN_END' | 'SIGNAL' | 'STYLE' | 'STYLE_SET'
  | 'JOIN_START_SKIP_RELOAD' | 'NOTIFY_SHOULD_UPGRADE' | 'UPGRADE_DONE' | 'UPGRADE_REFRESH' | 'SCENE_GRAPH_QUERY'
  | 'SCENE_GRAPH_REPLY' | 'DIFF' | 'CLIENT_BROADCAST' | 'JOIN_START_JOURNALED' | 'STREAM_START' | 'STREAM_END'
  | 'INTERACTIVE_SLIDE_CHANGE' | 'RECONNECT_SCENE_GRAPH_QUERY' | 'RECONNECT_SCENE_GRAPH_REPLY'
  | 'JOIN_END_INCREMENTAL_RECONNECT' | 'NODE_STATUS_CHANGE' | 'CLIENT_RENDERED' | 'BUZZ_APPROVAL_CHANGE';
/**
 * These unions vanish when compiled, so a string read from a file is not checked against them at
 * run time; a cast to one of them proves nothing, and a switch over such data still needs a branch
 * for unknown text.
 */
export type Axis = 'X' | 'Y';
export type NodePhase = 'CREATED' | 'REMOVED';
/**
 * ODD is the even-odd rule, which Canvas and SVG spell evenodd, so lower-casing a value works for
 * NONZERO but not for ODD. In an area enclosed twice in the same direction the winding number is
 * 2: NONZERO fills it, ODD leaves a hole.
 */
export type WindingRule = 'NONZERO' | 'ODD';
/**
 * RECTANGLE and ROUNDED_RECTANGLE are separate members, so a test for one misses the other.
 * DOCUMENT, VARIABLE and VARIABLE_SET share the union with drawn shapes, so a node's presence
 * doesn't imply that it has something to paint.
 */
export type NodeType =
  | 'NONE' | 'DOCUMENT' | 'CANVAS' | 'GROUP' | 'FRAME' | 'BOOLEAN_OPERATION' | 'VECTOR' | 'STAR' | 'LINE' | 'ELLIPSE'
  | 'RECTANGLE' | 'REGULAR_POLYGON' | 'ROUNDED_RECTANGLE' | 'TEXT' | 'SLICE' | 'SYMBOL' | 'INSTANCE' | 'STICKY'
  | 'SHAPE_WITH_TEXT' | 'CONNECTOR' | 'CODE_BLOCK' | 'WIDGET' | 'STAMP' | 'MEDIA' | 'HIGHLIGHT' | 'SECTION'
  | 'SECTION_OVERLAY' | 'WASHI_TAPE' | 'VARIABLE' | 'TABLE' | 'TABLE_CELL' | 'VARIABLE_SET' | 'SLIDE'
  | 'ASSISTED_LAYOUT' | 'INTERACTIVE_SLIDE_ELEMENT' | 'VARIABLE_OVERRIDE' | 'MODULE' | 'SLIDE_GRID' | 'SLIDE_ROW'
  | 'RESPONSIVE_SET' | 'CODE_COMPONENT' | 'TEXT_PATH' | 'CODE_INSTANCE' | 'CODE_LIBRARY' | 'CODE_FILE' | 'CODE_LAYER'
  | 'BRUSH' | 'MANAGED_STRING' | 'TRANSFORM' | 'CMS_RICH_TEXT' | 'REPEATER' | 'JSX' | 'EMBEDDED_PROTOTYPE'
  | 'REACT_FIBER' | 'RESPONSIVE_NODE_SET' | 'WEBPAGE' | 'KEYFRAME' | 'KEYFRAME_TRACK' | 'ANIMATION_PRESET_INSTANCE'
  | 'CODE_EMBED' | 'BINARY_FILE' | 'SPEC_BLOCK' | 'TOOL_INSTANCE' | 'CUSTOM_EFFECT_INSTANCE'
  | 'NATIVE_CODE_LAYER_INSTANCE';
/**
 * PASS_THROUGH and LINEAR_BURN have no counterpart among the CSS blend modes and need a case of
 * their own. With channels 0.6 and 0.7, MULTIPLY gives 0.42, LINEAR_BURN gives 0.6 + 0.7 - 1 =
 * 0.3, and LINEAR_DODGE gives 1.3, clamped to 1.
 */
export type BlendMode =
  | 'PASS_THROUGH' | 'NORMAL' | 'DARKEN' | 'MULTIPLY' | 'LINEAR_BURN' | 'COLOR_BURN' | 'LIGHTEN' | 'SCREEN'
  | 'LINEAR_DODGE' | 'COLOR_DODGE' | 'OVERLAY' | 'SOFT_LIGHT' | 'HARD_LIGHT' | 'DIFFERENCE' | 'EXCLUSION' | 'HUE'
  | 'SATURATION' | 'COLOR' | 'LUMINOSITY';
/**
 * NOISE and CUSTOM are also members of EffectType, so the bare string doesn't tell a paint from an
 * effect; keep track of which field it came from.
 */
export type PaintType =
  | 'SOLID' | 'GRADIENT_LINEAR' | 'GRADIENT_RADIAL' | 'GRADIENT_ANGULAR' | 'GRADIENT_DIAMOND' | 'IMAGE' | 'EMOJI'
  | 'VIDEO' | 'PATTERN' | 'NOISE' | 'CUSTOM';
/**
 * STRETCH stands beside FILL as a mode of its own, while the CSS object-fit value fill is the one
 * that distorts the image. Lower-casing FILL into object-fit would therefore give the wrong
 * result.
 */
export type ImageScaleMode = 'STRETCH' | 'FIT' | 'FILL' | 'TILE';
export type EffectType =
  | 'INNER_SHADOW' | 'DROP_SHADOW' | 'FOREGROUND_BLUR' | 'BACKGROUND_BLUR' | 'REPEAT' | 'SYMMETRY' | 'GRAIN' | 'NOISE'
  | 'GLASS' | 'CUSTOM';
/**
 * The small-caps members can't be produced by changing the letters as UPPER and LOWER can; they
 * depend on glyphs, which CSS likewise selects through font-variant-caps and not through
 * text-transform.
 */
export type TextCase = 'ORIGINAL' | 'UPPER' | 'LOWER' | 'TITLE' | 'SMALL_CAPS' | 'SMALL_CAPS_FORCED';
/**
 * NONE is a non-empty string and so truthy: test for it by comparison, not with a plain if. The
 * same holds for NONE in the other unions. CSS calls STRIKETHROUGH line-through.
 */
export type TextDecoration = 'NONE' | 'UNDERLINE' | 'STRIKETHROUGH';
export type TextDecorationStyle = 'SOLID' | 'DOTTED' | 'WAVY';
export type LeadingTrim = 'NONE' | 'CAP_HEIGHT';
export type NumberUnits = 'RAW' | 'PIXELS' | 'PERCENT';
export type ConstraintType = 'MIN' | 'CENTER' | 'MAX' | 'STRETCH' | 'SCALE' | 'FIXED_MIN' | 'FIXED_MAX';
/**
 * Canvas and SVG centre a stroke on its path, so only CENTER maps to them directly. A stroke of
 * weight 4 reaches 2 to each side with CENTER, but 4 to one side with INSIDE or OUTSIDE.
 */
export type StrokeAlign = 'CENTER' | 'INSIDE' | 'OUTSIDE' | 'OFFSET';
/**
 * Plain line ends and arrowheads or markers share this union. Canvas lineCap knows just butt,
 * round and square, which match NONE, ROUND and SQUARE; the remaining members have to be drawn as
 * shapes or mapped to a fallback.
 */
export type StrokeCap =
  | 'NONE' | 'ROUND' | 'SQUARE' | 'ARROW_LINES' | 'ARROW_EQUILATERAL' | 'DIAMOND_FILLED' | 'TRIANGLE_FILLED'
  | 'HIGHLIGHT' | 'WASHI_TAPE_1' | 'WASHI_TAPE_2' | 'WASHI_TAPE_3' | 'WASHI_TAPE_4' | 'WASHI_TAPE_5' | 'WASHI_TAPE_6'
  | 'CIRCLE_FILLED' | 'ERD_ZERO_OR_ONE' | 'ERD_EXACTLY_ONE' | 'ERD_ZERO_OR_MORE' | 'ERD_ONE_OR_MORE' | 'ERD_ONE'
  | 'ERD_MANY';
export type StrokeJoin = 'MITER' | 'BEVEL' | 'ROUND';
/**
 * SUBTRACT depends on the order of its operands, so reordering the children changes the shape; the
 * other three don't. XOR applied in turn to three shapes keeps the area where all three overlap,
 * since an odd number covers it.
 */
export type BooleanOperation = 'UNION' | 'INTERSECT' | 'SUBTRACT' | 'XOR';
/**
 * LEFT and RIGHT are physical sides, with no start or end member, so right-to-left text doesn't
 * swap them by itself. CSS spells JUSTIFIED as justify.
 */
export type TextAlignHorizontal = 'LEFT' | 'CENTER' | 'RIGHT' | 'JUSTIFIED';
export type TextAlignVertical = 'TOP' | 'CENTER' | 'BOTTOM';
export type VectorMirror = 'NONE' | 'ANGLE' | 'ANGLE_AND_LENGTH';
/**
 * SVG, PDF and MP4 are members too, so a value of this type doesn't promise data that a bitmap
 * decoder accepts.
 */
export type ImageType = 'PNG' | 'JPEG' | 'SVG' | 'PDF' | 'MP4' | 'GIF';
export type ExportConstraintType = 'CONTENT_SCALE' | 'CONTENT_WIDTH' | 'CONTENT_HEIGHT';
export type LayoutGridType = 'MIN' | 'CENTER' | 'STRETCH' | 'MAX';
export type LayoutGridPattern = 'STRIPES' | 'GRID';
export type TextAutoResize = 'NONE' | 'WIDTH_AND_HEIGHT' | 'HEIGHT';
/**
 * The off value is DISABLED here, not NONE as in TextAutoResize; a shared check for NONE would
 * miss it.
 */
export type TextTruncation = 'DISABLED' | 'ENDING';
export type StackMode = 'NONE' | 'HORIZONTAL' | 'VERTICAL' | 'GRID';
/**
 * Each member also belongs to StackCounterAlign, so a value may be assigned to that type but not
 * the other way round, because STRETCH and AUTO are missing here.
 */
export type StackAlign = 'MIN' | 'CENTER' | 'MAX' | 'BASELINE';
export type StackCounterAlign = 'MIN' | 'CENTER' | 'MAX' | 'STRETCH' | 'AUTO' | 'BASELINE';
/**
 * The spacing members take the place of BASELINE, so neither this type nor StackAlign can be
 * assigned to the other without narrowing to MIN, CENTER or MAX.
 */
export type StackJustify = 'MIN' | 'CENTER' | 'MAX' | 'SPACE_EVENLY' | 'SPACE_BETWEEN';
export type GridChildAlign = 'AUTO' | 'MIN' | 'CENTER' | 'MAX';
export type StackSize = 'FIXED' | 'RESIZE_TO_FIT' | 'RESIZE_TO_FIT_WITH_IMPLICIT_SIZE';
export type StackPositioning = 'AUTO' | 'ABSOLUTE';
export type StackWrap = 'NO_WRAP' | 'WRAP';
/**
 * SPACE_BETWEEN is shared with StackJustify, but AUTO isn't, so the two types aren't
 * interchangeable.
 */
export type StackCounterAlignContent = 'AUTO' | 'SPACE_BETWEEN';
export type ConnectionType =
  | 'NONE' | 'INTERNAL_NODE' | 'URL' | 'BACK' | 'CLOSE' | 'SET_VARIABLE' | 'UPDATE_MEDIA_RUNTIME' | 'CONDITIONAL'
  | 'SET_VARIABLE_MODE' | 'OBJECT_ANIMATION' | 'UPDATE_ANIMATION_TIMELINE_STATE';
/**
 * MOUSE_IN and MOUSE_ENTER are distinct members, as are MOUSE_OUT and MOUSE_LEAVE. Code that
 * handles one of a pair doesn't cover the other.
 */
export type InteractionType =
  | 'ON_CLICK' | 'AFTER_TIMEOUT' | 'MOUSE_IN' | 'MOUSE_OUT' | 'ON_HOVER' | 'MOUSE_DOWN' | 'MOUSE_UP' | 'ON_PRESS'
  | 'NONE' | 'DRAG' | 'ON_KEY_DOWN' | 'ON_VOICE' | 'ON_MEDIA_HIT' | 'ON_MEDIA_END' | 'MOUSE_ENTER' | 'MOUSE_LEAVE';
/**
 * The SLIDE and MOVE families have both FROM and OUT_TO directions, whereas PUSH has FROM alone; a
 * helper that builds names from family and direction must not produce PUSH_OUT_TO_LEFT.
 */
export type TransitionType =
  | 'INSTANT_TRANSITION' | 'DISSOLVE' | 'FADE' | 'SLIDE_FROM_LEFT' | 'SLIDE_FROM_RIGHT' | 'SLIDE_FROM_TOP'
  | 'SLIDE_FROM_BOTTOM' | 'PUSH_FROM_LEFT' | 'PUSH_FROM_RIGHT' | 'PUSH_FROM_TOP' | 'PUSH_FROM_BOTTOM'
  | 'MOVE_FROM_LEFT' | 'MOVE_FROM_RIGHT' | 'MOVE_FROM_TOP' | 'MOVE_FROM_BOTTOM' | 'SLIDE_OUT_TO_LEFT'
  | 'SLIDE_OUT_TO_RIGHT' | 'SLIDE_OUT_TO_TOP' | 'SLIDE_OUT_TO_BOTTOM' | 'MOVE_OUT_TO_LEFT' | 'MOVE_OUT_TO_RIGHT'
  | 'MOVE_OUT_TO_TOP' | 'MOVE_OUT_TO_BOTTOM' | 'MAGIC_MOVE' | 'SMART_ANIMATE' | 'SCROLL_ANIMATE';
/**
 * CUSTOM_CUBIC and CUSTOM_SPRING name a kind of curve without fixing its shape, so copying this
 * value alone loses the easing; its parameters have to travel with it.
 */
export type EasingType =
  | 'IN_CUBIC' | 'OUT_CUBIC' | 'INOUT_CUBIC' | 'LINEAR' | 'IN_BACK_CUBIC' | 'OUT_BACK_CUBIC' | 'INOUT_BACK_CUBIC'
  | 'CUSTOM_CUBIC' | 'SPRING' | 'GENTLE_SPRING' | 'CUSTOM_SPRING' | 'SPRING_PRESET_ONE' | 'SPRING_PRESET_TWO'
  | 'SPRING_PRESET_THREE' | 'HOLD';
/**
 * LINING and OLDSTYLE correspond to the OpenType features lnum and onum, which have no member in
 * OpenTypeFeature. The same goes for pnum, tnum and frac, which the next two types express.
 */
export type FontVariantNumericFigure = 'NORMAL' | 'LINING' | 'OLDSTYLE';
export type FontVariantNumericSpacing = 'NORMAL' | 'PROPORTIONAL' | 'TABULAR';
export type FontVariantNumericFraction = 'NORMAL' | 'DIAGONAL' | 'STACKED';
export type FontVariantCaps = 'NORMAL' | 'SMALL' | 'ALL_SMALL' | 'PETITE' | 'ALL_PETITE' | 'UNICASE' | 'TITLING';
export type FontStyle = 'NORMAL' | 'ITALIC';
export type SemanticWeight = 'NORMAL' | 'BOLD';
/**
 * It has the same members as FontStyle, and TypeScript compares unions by their members, so the
 * compiler won't notice when one is passed for the other.
 */
export type SemanticItalic = 'NORMAL' | 'ITALIC';
export type LockMode = 'NONE' | 'ALL' | 'BACKGROUND_ONLY';
/**
 * Registered OpenType tags are case-sensitive and these are in lower case, so a member must be
 * lower-cased before it goes to a shaper or to font-feature-settings: SS01 becomes ss01. The
 * numbered sets run from SS01 to SS20 and from CV01 to CV99, with two digits throughout, so a tag
 * built from the number 7 needs the leading zero.
 */
export type OpenTypeFeature =
  | 'PCAP' | 'C2PC' | 'CASE' | 'CPSP' | 'TITL' | 'UNIC' | 'ZERO' | 'SINF' | 'ORDN' | 'AFRC' | 'DNOM' | 'NUMR' | 'LIGA'
  | 'CLIG' | 'DLIG' | 'HLIG' | 'RLIG' | 'AALT' | 'CALT' | 'RCLT' | 'SALT' | 'RVRN' | 'VERT' | 'SWSH' | 'CSWH' | 'NALT'
  | 'CCMP' | 'STCH' | 'HIST' | 'SIZE' | 'ORNM' | 'ITAL' | 'RAND' | 'DTLS' | 'FLAC' | 'MGRK' | 'SSTY' | 'KERN' | 'FWID'
  | 'HWID' | 'HALT' | 'TWID' | 'QWID' | 'PWID' | 'JUST' | 'LFBD' | 'OPBD' | 'RTBD' | 'PALT' | 'PKNA' | 'LTRA' | 'LTRM'
  | 'RTLA' | 'RTLM' | 'ABRV' | 'ABVM' | 'ABVS' | 'VALT' | 'VHAL' | 'BLWF' | 'BLWM' | 'BLWS' | 'AKHN' | 'CJCT' | 'CFAR'
  | 'CPCT' | 'CURS' | 'DIST' | 'EXPT' | 'FALT' | 'FINA' | 'FIN2' | 'FIN3' | 'HALF' | 'HALN' | 'HKNA' | 'HNGL' | 'HOJO'
  | 'INIT' | 'ISOL' | 'JP78' | 'JP83' | 'JP90' | 'JP04' | 'LJMO' | 'LOCL' | 'MARK' | 'MEDI' | 'MED2' | 'MKMK' | 'NLCK'
  | 'NUKT' | 'PREF' | 'PRES' | 'VPAL' | 'PSTF' | 'PSTS' | 'RKRF' | 'RPHF' | 'RUBY' | 'SMPL' | 'TJMO' | 'TNAM' | 'TRAD'
  | 'VATU' | 'VJMO' | 'VKNA' | 'VKRN' | 'VRTR' | 'VRT2' | 'SS01' | 'SS02' | 'SS03' | 'SS04' | 'SS05' | 'SS06' | 'SS07'
  | 'SS08' | 'SS09' | 'SS10' | 'SS11' | 'SS12' | 'SS13' | 'SS14' | 'SS15' | 'SS16' | 'SS17' | 'SS18' | 'SS19' | 'SS20'
  | 'CV01' | 'CV02' | 'CV03' | 'CV04' | 'CV05' | 'CV06' | 'CV07' | 'CV08' | 'CV09' | 'CV10' | 'CV11' | 'CV12' | 'CV13'
  | 'CV14' | 'CV15' | 'CV16' | 'CV17' | 'CV18' | 'CV19' | 'CV20' | 'CV21' | 'CV22' | 'CV23' | 'CV24' | 'CV25' | 'CV26'
  | 'CV27' | 'CV28' | 'CV29' | 'CV30' | 'CV31' | 'CV32' | 'CV33' | 'CV34' | 'CV35' | 'CV36' | 'CV37' | 'CV38' | 'CV39'
  | 'CV40' | 'CV41' | 'CV42' | 'CV43' | 'CV44' | 'CV45' | 'CV46' | 'CV47' | 'CV48' | 'CV49' | 'CV50' | 'CV51' | 'CV52'
  | 'CV53' | 'CV54' | 'CV55' | 'CV56' | 'CV57' | 'CV58' | 'CV59' | 'CV60' | 'CV61' | 'CV62' | 'CV63' | 'CV64' | 'CV65'
  | 'CV66' | 'CV67' | 'CV68' | 'CV69' | 'CV70' | 'CV71' | 'CV72' | 'CV73' | 'CV74' | 'CV75' | 'CV76' | 'CV77' | 'CV78'
  | 'CV79' | 'CV80' | 'CV81' | 'CV82' | 'CV83' | 'CV84' | 'CV85' | 'CV86' | 'CV87' | 'CV88' | 'CV89' | 'CV90' | 'CV91'
  | 'CV92' | 'CV93' | 'CV94' | 'CV95' | 'CV96' | 'CV97' | 'CV98' | 'CV99';
export type NoiseType = 'MULTITONE' | 'MONOTONE' | 'DUOTONE';
export type PatternTileType = 'RECTANGULAR' | 'HORIZONTAL_HEXAGONAL' | 'VERTICAL_HEXAGONAL';
export type PatternAlignment = 'START' | 'CENTER' | 'END';
export type BlurOpType = 'NORMAL' | 'PROGRESSIVE';
export type RepeatType = 'LINEAR' | 'RADIAL';
export type UnitType = 'PIXELS' | 'RELATIVE';
export type RepeatOrder = 'FORWARD' | 'REVERSE';
export type EffectAxis = 'X' | 'Y' | 'X_AND_Y';
export type NavigationType = 'NAVIGATE' | 'OVERLAY' | 'SWAP' | 'SWAP_STATE' | 'SCROLL_TO';
/**
 * SRGB is the one value shared with DocumentColorProfile. DISPLAY_P3_V4 and DISPLAY_P3 are
 * different strings, so a document's profile can't be copied here without a mapping.
 */
export type ExportColorProfile = 'DOCUMENT' | 'SRGB' | 'DISPLAY_P3_V4' | 'CMYK';
export type ExportBackgroundType = 'SOLID' | 'TRANSPARENT' | 'GRID';
export type ExportSVGIDMode = 'IF_NEEDED' | 'ALWAYS';
export type StyleType = 'NONE' | 'FILL' | 'STROKE' | 'TEXT' | 'EFFECT' | 'EXPORT' | 'GRID' | 'ANIMATION';
export type BrushType = 'STRETCH' | 'SCATTER';
export type AnnotationCategoryPreset =
  | 'NONE' | 'ACCESSIBILITY' | 'BEHAVIOR' | 'CONTENT' | 'DEVELOPMENT' | 'INTERACTION';
export type AnnotationCategoryColor = 'YELLOW' | 'ORANGE' | 'RED' | 'PINK' | 'VIOLET' | 'BLUE' | 'TEAL' | 'GREEN';
export type EditorType =
  | 'DESIGN' | 'WHITEBOARD' | 'SLIDES' | 'DEV_HANDOFF' | 'SITES' | 'COOPER' | 'ILLUSTRATION' | 'FIGMAKE' | 'FIGSPEC';
/**
 * The kind of mask changes what shows through: an opaque black layer has alpha 1 and luminance 0,
 * so it reveals everything under ALPHA and nothing under LUMINANCE.
 */
export type MaskType = 'ALPHA' | 'OUTLINE' | 'LUMINANCE';
export type SectionStatus = 'NONE' | 'BUILD' | 'COMPLETED';
export type MediaAction =
  | 'PLAY' | 'PAUSE' | 'TOGGLE_PLAY_PAUSE' | 'MUTE' | 'UNMUTE' | 'TOGGLE_MUTE_UNMUTE' | 'SKIP_FORWARD'
  | 'SKIP_BACKWARD' | 'SKIP_TO' | 'SET_PLAYBACK_RATE';
/**
 * The first three members also occur in MediaAction, but SET_PLAYHEAD doesn't, so the two can't
 * share one exhaustive switch unless it covers both unions.
 */
export type AnimationTimelineAction = 'PLAY' | 'PAUSE' | 'TOGGLE_PLAY_PAUSE' | 'SET_PLAYHEAD';
/**
 * MISSING is a value in its own right, different from an undefined field. CORNER_RADIUS and the
 * four RECTANGLE corner fields are independent members, as are STROKE_WEIGHT and the four BORDER
 * weights, so looking up one doesn't find a binding on another.
 */
export type VariableField =
  | 'MISSING' | 'CORNER_RADIUS' | 'PARAGRAPH_SPACING' | 'PARAGRAPH_INDENT' | 'STROKE_WEIGHT' | 'STACK_SPACING'
  | 'STACK_PADDING_LEFT' | 'STACK_PADDING_TOP' | 'STACK_PADDING_RIGHT' | 'STACK_PADDING_BOTTOM' | 'VISIBLE'
  | 'TEXT_DATA' | 'WIDTH' | 'HEIGHT' | 'RECTANGLE_TOP_LEFT_CORNER_RADIUS' | 'RECTANGLE_TOP_RIGHT_CORNER_RADIUS'
  | 'RECTANGLE_BOTTOM_LEFT_CORNER_RADIUS' | 'RECTANGLE_BOTTOM_RIGHT_CORNER_RADIUS' | 'BORDER_TOP_WEIGHT'
  | 'BORDER_BOTTOM_WEIGHT' | 'BORDER_LEFT_WEIGHT' | 'BORDER_RIGHT_WEIGHT' | 'VARIANT_PROPERTIES'
  | 'STACK_COUNTER_SPACING' | 'MIN_WIDTH' | 'MAX_WIDTH' | 'MIN_HEIGHT' | 'MAX_HEIGHT' | 'FONT_FAMILY' | 'FONT_STYLE'
  | 'FONT_VARIATIONS' | 'OPACITY' | 'FONT_SIZE' | 'LETTER_SPACING' | 'LINE_HEIGHT' | 'OVERRIDDEN_SYMBOL_ID'
  | 'HYPERLINK' | 'CMS_SERIALIZED_RICH_TEXT_DATA' | 'SLOT_CONTENT_ID' | 'GRID_ROW_GAP' | 'GRID_COLUMN_GAP'
  | 'X_POSITION' | 'Y_POSITION' | 'ROTATION' | 'MOTION_TRANSLATION_X' | 'MOTION_TRANSLATION_Y' | 'MOTION_ROTATION'
  | 'MOTION_SCALE_X' | 'MOTION_SCALE_Y' | 'MOTION_SHEAR' | 'SCROLL_OFFSET_X' | 'SCROLL_OFFSET_Y' | 'PATH_TRIM_START'
  | 'PATH_TRIM_END' | 'DISSOLVE_PROGRESS' | 'EASING_DATA' | 'MEDIA_CURRENT_TIME' | 'TRANSFORM_3D_PERSPECTIVE'
  | 'TRANSFORM_3D_TRANSLATION_Z' | 'TRANSFORM_3D_ROTATION_X' | 'TRANSFORM_3D_ROTATION_Y' | 'TRANSFORM_3D_ROTATION_Z'
  | 'POLYGON_COUNT' | 'ARC_DATA_STARTING_ANGLE' | 'ARC_DATA_ENDING_ANGLE' | 'ARC_DATA_INNER_RADIUS';
export type GridTrackSizingType = 'FLEX' | 'FIXED' | 'HUG';
/**
 * All members but INHERIT_FILL_STYLE_ID are also in VariableField, so a value needs that one
 * excluded before it can be used there.
 */
export type ComponentPropNodeField =
  | 'VISIBLE' | 'TEXT_DATA' | 'OVERRIDDEN_SYMBOL_ID' | 'INHERIT_FILL_STYLE_ID' | 'SLOT_CONTENT_ID';
/**
 * The basic kinds are spelled differently from VariableDataType: BOOL against BOOLEAN, NUMBER
 * against FLOAT, TEXT against STRING. Going from one to the other takes an explicit table, even
 * though names such as COLOR and VECTOR agree.
 */
export type ComponentPropType =
  | 'BOOL' | 'TEXT' | 'COLOR' | 'INSTANCE_SWAP' | 'VARIANT' | 'NUMBER' | 'IMAGE' | 'SLOT' | 'EASING' | 'COLOR_ARRAY'
  | 'VECTOR' | 'LINE' | 'CIRCLE' | 'ROTATION_3D' | 'CIRCLE_POINT' | 'GRADIENT' | 'COLOR_POINT';
export type ParameterConfigControl = 'DEFAULT' | 'SLIDER' | 'INPUT' | 'SELECT';
export type PointMode = 'CANVAS_AND_UI' | 'CANVAS' | 'UI';
export type InstanceSwapPreferredValueType = 'COMPONENT' | 'STATE_GROUP';
export type LineType = 'PLAIN' | 'ORDERED_LIST' | 'UNORDERED_LIST' | 'BLOCKQUOTE' | 'HEADER';
/**
 * AUTO has to be resolved to LTR or RTL before the value fits Directionality, which has no
 * undecided state.
 */
export type SourceDirectionality = 'AUTO' | 'LTR' | 'RTL';
export type Directionality = 'LTR' | 'RTL';
export type DirectionalityIntent = 'IMPLICIT' | 'EXPLICIT';
export type AnimationPhase = 'IN' | 'OUT';
export type AnimationType =
  | 'NONE' | 'FADE' | 'SLIDE_FROM_LEFT' | 'SLIDE_FROM_RIGHT' | 'SLIDE_FROM_TOP' | 'SLIDE_FROM_BOTTOM';
export type TriggerDevice = 'KEYBOARD' | 'UNKNOWN_CONTROLLER' | 'XBOX_ONE' | 'PS4' | 'SWITCH_PRO';
export type VariableDataType =
  | 'BOOLEAN' | 'FLOAT' | 'STRING' | 'ALIAS' | 'COLOR' | 'EXPRESSION' | 'MAP' | 'SYMBOL_ID' | 'FONT_STYLE'
  | 'TEXT_DATA' | 'INVALID' | 'NODE_FIELD_ALIAS' | 'CMS_ALIAS' | 'PROP_REF' | 'IMAGE' | 'MANAGED_STRING_ALIAS'
  | 'LINK' | 'JS_RUNTIME_ALIAS' | 'SLOT_CONTENT_ID' | 'DATE' | 'KEYFRAME_TRACK_ID' | 'KEYFRAME_TRACK_PARAMETER_DATA'
  | 'EASING' | 'TIMING' | 'VECTOR' | 'COLOR_ARRAY' | 'LINE' | 'CIRCLE' | 'ROTATION_3D' | 'CIRCLE_POINT' | 'GRADIENT'
  | 'COLOR_POINT';
/**
 * This is a strict subset of VariableDataType: ALIAS, EXPRESSION, PROP_REF, INVALID and DATE are
 * among those left out. JS_RUNTIME_ALIAS stays in, so a filter that drops every name ending in
 * ALIAS would remove too much. A kind added here should be added there too, or assignments between
 * them stop compiling.
 */
export type VariableResolvedDataType =
  | 'BOOLEAN' | 'FLOAT' | 'STRING' | 'COLOR' | 'MAP' | 'SYMBOL_ID' | 'FONT_STYLE' | 'TEXT_DATA' | 'IMAGE' | 'LINK'
  | 'JS_RUNTIME_ALIAS' | 'SLOT_CONTENT_ID' | 'KEYFRAME_TRACK_ID' | 'KEYFRAME_TRACK_PARAMETER_DATA' | 'EASING'
  | 'TIMING' | 'VECTOR' | 'COLOR_ARRAY' | 'LINE' | 'CIRCLE' | 'ROTATION_3D' | 'CIRCLE_POINT' | 'GRADIENT'
  | 'COLOR_POINT';
export type ExpressionFunction =
  | 'ADDITION' | 'SUBTRACTION' | 'RESOLVE_VARIANT' | 'MULTIPLY' | 'DIVIDE' | 'EQUALS' | 'NOT_EQUAL' | 'LESS_THAN'
  | 'LESS_THAN_OR_EQUAL' | 'GREATER_THAN' | 'GREATER_THAN_OR_EQUAL' | 'AND' | 'OR' | 'NOT' | 'STRINGIFY' | 'TERNARY'
  | 'VAR_MODE_LOOKUP' | 'NEGATE' | 'IS_TRUTHY' | 'KEYFRAME';
export type NodeFieldAliasType = 'MISSING' | 'COMPONENT_PROP_ASSIGNMENTS';
/**
 * ALL_SCOPES and ALL_FILLS are ordinary strings that the type doesn't link to narrower members:
 * comparing with TEXT_FILL alone doesn't match a variable that carries ALL_FILLS.
 */
export type VariableScope =
  | 'ALL_SCOPES' | 'TEXT_CONTENT' | 'CORNER_RADIUS' | 'WIDTH_HEIGHT' | 'GAP' | 'ALL_FILLS' | 'FRAME_FILL'
  | 'SHAPE_FILL' | 'TEXT_FILL' | 'STROKE' | 'STROKE_FLOAT' | 'EFFECT_FLOAT' | 'EFFECT_COLOR' | 'OPACITY'
  | 'FONT_STYLE' | 'FONT_FAMILY' | 'FONT_SIZE' | 'LINE_HEIGHT' | 'LETTER_SPACING' | 'PARAGRAPH_SPACING'
  | 'PARAGRAPH_INDENT' | 'FONT_VARIATIONS' | 'TRANSFORM';
export type KeyframeTrackParameterType = 'INVALID' | 'MANUAL' | 'ANIMATION_PRESET';
/**
 * iOS is the only member in this file with lower-case letters. Normalising input to upper case
 * yields IOS, which matches nothing.
 */
export type CodeSyntaxPlatform = 'WEB' | 'ANDROID' | 'iOS';
export type DocumentColorProfile = 'LEGACY' | 'SRGB' | 'DISPLAY_P3';
export type EmojiImageSet = 'APPLE' | 'NOTO';
