/*
 * Two tables that lead from the name of an editor command to a function that draws the arguments
 * for one call of it. Nothing is called here: a name and its list have the form that
 * DesignWalk.play takes, which looks the method up on the editor unless an act has the same name.
 * Arguments are mostly drawn apart from each other, so they often don't fit together, and commands
 * have to bear that or refuse with a message that play knows. Where a list is empty, the outcome
 * hangs on the editor's state, and so on the calls before.
 */
import { stroke } from '#design/scene/testing';
import type { Editor } from '../../core/createEditor';
import type { Choices } from './Choices';

/**
 * Ties the tables to the editor: a key has to be one of its members, and the function has to
 * return that method's own parameters, so a renamed command or a changed signature fails the type
 * check here. Keys are optional because each table holds only a part of them.
 */
type Commands = {
  readonly [Name in keyof Editor]?: Editor[Name] extends (...args: infer Args) => unknown
    ? (any: Choices) => Args
    : never;
};

const axis = ({ chance }: Choices) => chance.pick(['horizontal', 'vertical'] as const);
const alignMode = ({ chance }: Choices) => chance.pick(['min', 'center', 'max'] as const);

/** What they are called with. They leave the design as it is. */
export const selectingCommands = {
  select: (any) => [any.some(), any.chance.is(0.2)],
  selectAll: () => [],
  selectInverse: () => [],
  selectChildren: () => [],
  selectParent: () => [],
  selectNextSibling: () => [],
  selectPreviousSibling: () => [],
  enterContainer: (any) => [any.container()],
  exitContainer: () => [],
  selectAdjacentSibling: () => [1],
  selectParentLayers: () => [],
  zoomToNextFrame: () => [],
  // Layers are drawn from the current page alone, so a long stay on an empty one would leave later
  // commands with "nothing". Four of five switches therefore go to the fullest page.
  switchPage: (any) => [any.chance.is(0.2) ? any.page() : any.fullestPage()],
} satisfies Commands;

/** What they are called with. All that they do can be taken back. */
export const editingCommands = {
  createShape: (any) => [
    any.chance.pick(['RECTANGLE', 'FRAME', 'TEXT', 'ELLIPSE', 'LINE', 'SECTION', 'STAR']),
    any.place(),
    any.place(),
    any.size(),
    any.size(),
    any.chance.is(0.5) ? any.currentPage() : any.container(),
  ],
  createFrameFromPreset: () => [{ name: 'Phone', width: 390, height: 844 }],
  resizeFrameToPreset: (any) => [any.layer('FRAME'), { width: any.size(), height: any.size() }],

  groupSelected: () => [],
  frameSelection: () => [],
  wrapInAutoLayout: () => [],
  booleanOperationSelected: (any) => [any.chance.pick(['UNION', 'SUBTRACT', 'INTERSECT', 'EXCLUDE'])],
  flattenSelected: () => [],
  outlineTextSelected: () => [],
  outlineStrokeSelected: () => [],
  useAsMask: () => [],
  removeMask: () => [],
  ungroupSelected: () => [],
  unframeSelection: () => [],
  moveToPage: (any) => [any.page()],
  // Only a dollar sign with a brace is filled in by the template, so "$nn" reaches the command as
  // it stands: "Card $nn".
  renameSelected: (any) => [{ replacement: `${any.name()} $nn` }],
  renameNode: (any) => [any.layer(), any.name()],
  fitEnclosingGroups: (any) => [any.some()],
  adoptCoveredLayers: (any) => [any.layer('FRAME', 'SECTION')],

  bringForward: () => [],
  sendBackward: () => [],
  bringToFront: () => [],
  sendToBack: () => [],
  // The index is drawn without a look at how many children there are, so it can lie past the end.
  reorderChildWithUndo: (any) => [any.layer(), any.container(), any.index()],
  reorderInAutoLayout: (any) => [any.layer(), any.layer('FRAME', 'COMPONENT'), any.index()],
  // Parent and order come from one draw, already in the form of the argument list. Two draws would
  // name children of another parent.
  setChildOrder: (any) => any.turnedOrder(),
  toggleNodeVisibility: (any) => [any.layer()],
  toggleNodeLock: (any) => [any.layer()],
  toggleVisibility: () => [],
  toggleLock: () => [],

  // The whole list is built before one entry is picked, so the draws in all of them are made each
  // time, and a new entry shifts every draw after it. The change isn't matched to the layer: a
  // rectangle may be given a text.
  updateNodeWithUndo: (any) => [
    any.layer('FRAME', 'RECTANGLE', 'TEXT', 'INSTANCE', 'COMPONENT', 'SECTION'),
    any.chance.pick([
      { fills: [any.paint()] },
      // A text that gets a size no longer follows its letters.
      { width: any.size(), height: any.size(), textAutoResize: 'NONE' },
      { x: any.place(), rotation: any.chance.whole(0, 359) },
      { text: any.name(), textAutoResize: 'WIDTH_AND_HEIGHT' },
      { visible: any.chance.is(0.7) },
      { layoutAlignSelf: 'STRETCH', layoutGrow: any.chance.whole(0, 1) },
      { variableModes: Object.fromEntries([any.mode()]) },
      { strokes: [stroke(any.index(), any.chance.pick(['INSIDE', 'OUTSIDE']))] },
      { cornerRadius: any.index(), blendMode: 'MULTIPLY' },
      { horizontalConstraint: any.chance.pick(['MAX', 'SCALE', 'STRETCH']), verticalConstraint: 'CENTER' },
      { minWidth: any.size(), maxHeight: any.size() },
      { fontSize: any.size(), textCase: 'UPPER', lineHeight: 20 },
      { textAlignHorizontal: any.chance.pick(['CENTER', 'RIGHT']), textAutoResize: 'WIDTH_AND_HEIGHT' },
    ]),
  ],
  setOpacity: (any) => (any.chance.is(0.5) ? [any.chance.number(0, 1)] : [any.chance.number(0, 1), 'slider']),
  // Field and variable are drawn apart, so a color may meet a variable of another kind. Errors
  // that begin with "Cannot bind" count as refusals in DesignWalk and don't end the walk.
  bindVariable: (any) => [
    any.layer(),
    any.chance.pick(['fills/0/color', 'opacity', 'itemSpacing', 'width', 'text', 'visible', 'strokes/0/color']),
    any.variable(),
  ],
  unbindVariable: (any) => [
    any.layer(),
    any.chance.pick(['fills/0/color', 'fills/1/color', 'itemSpacing', 'opacity', 'text', 'visible']),
  ],
  convertLayerType: (any) => [any.layer('FRAME', 'GROUP', 'SECTION'), any.chance.pick(['FRAME', 'GROUP', 'SECTION'])],
  arrangeInLine: (any) => [any.some('FRAME'), any.chance.pick(['HORIZONTAL', 'VERTICAL'])],
  setLayoutMode: (any) => [
    any.layer('FRAME', 'COMPONENT', 'INSTANCE'),
    any.chance.pick(['NONE', 'HORIZONTAL', 'VERTICAL', 'GRID']),
  ],
  setLayoutPositioning: (any) => [any.some(), any.chance.pick(['ABSOLUTE', 'AUTO'])],
  nudgeSelected: (any) => [any.chance.whole(-10, 10), any.chance.whole(-1, 1)],
  // Takes the selection as it is at this moment, which may be an empty list.
  flipNodes: (any) => [any.selected(), axis(any)],
  // Goes past a full turn both ways, so angles beyond 360 and below 0 have to come out right, too.
  rotateNodes: (any) => [any.selected(), any.chance.whole(-400, 400)],
  alignNodes: (any) => [any.selected(), axis(any), alignMode(any)],
  alignToParent: (any) => [axis(any), alignMode(any)],
  distributeNodes: (any) => [any.some(), axis(any)],
  setSelectionSpacing: (any) => [any.selected(), any.index()],
  // The outer brackets are the argument list, the inner ones the list of fixes that is its only
  // argument.
  applyLintFixes: (any) => [[{ nodeId: any.layer(), fix: { kind: any.chance.pick(['delete', 'convert-to-frame']) } }]],
  setShaderPaint: (any) => [any.some(), any.chance.pick(['fills', 'strokes']), 0, { components: [{ type: 'Swirl' }] }],

  deleteSelected: () => [],
  deleteNodes: (any) => [any.some()],
  duplicateSelected: () => [],

  createComponentFromSelection: () => [],
  // Two of five calls leave place and parent to the command itself.
  createInstanceFromComponent: (any) =>
    any.chance.is(0.4) ? [any.layer('COMPONENT')] : [any.layer('COMPONENT'), any.place(), any.place(), any.container()],
  detachInstance: () => [],
  createComponentSetFromComponents: () => [],
  addVariant: (any) => [any.layer('COMPONENT', 'COMPONENT_SET')],
  duplicateVariant: (any) => [any.layer('COMPONENT')],
  removeVariant: (any) => [any.layer('COMPONENT')],
  // The component may belong to another set than the property. Half of the values are ones that
  // the property has already, which can clash with another variant; DesignWalk lets that refusal
  // pass.
  setVariantPropertyValue: (any) => {
    const [, propertyId, value] = any.variant();
    return [any.layer('COMPONENT'), propertyId, any.chance.is(0.5) ? value : any.name()];
  },
  switchInstanceVariant: (any) => [any.layer('INSTANCE'), any.chance.pick(['Style', 'Property 1']), any.variant()[2]],

  addPropertyDefinition: (any) => [any.layer('COMPONENT_SET'), any.name(), 'VARIANT', 'Default'],
  removePropertyDefinition: (any) => any.property('COMPONENT_SET'),
  renamePropertyDefinition: (any) => [...any.property('COMPONENT_SET'), any.name()],
  // Hands over a single id even where the set has more properties, so the order is often
  // incomplete.
  reorderPropertyDefinitions: (any) => {
    const [setId, propertyId] = any.property('COMPONENT_SET');
    return [setId, [propertyId]];
  },
  reorderVariantValues: (any) => {
    const [setId, propertyId, value] = any.variant();
    return [setId, propertyId, [value]];
  },
  renameVariant: (any) => [any.layer('COMPONENT'), any.name()],
  addVariantValue: (any) => [...any.property('COMPONENT_SET'), any.name()],
  renameVariantValue: (any) => [...any.variant(), any.name()],
  // The last value comes from a second draw, so it may be the removed value itself or belong to
  // another property or set.
  removeVariantValue: (any) => [...any.variant(), any.variant()[2]],

  createComponentProperty: (any) => [any.layer('COMPONENT', 'COMPONENT_SET'), any.name(), 'TEXT', 'Hi'],
  // The number makes equal names rarer: "Card" and 3 give "Card 3".
  exposeComponentProperty: (any) => [
    any.layer(),
    any.chance.pick(['VISIBLE', 'TEXT', 'INSTANCE_SWAP']),
    `${any.name()} ${any.index()}`,
  ],
  // Null comes in about three of ten calls. Otherwise the property may belong to a component that
  // the layer isn't in.
  bindComponentProperty: (any) => [
    any.layer(),
    any.chance.pick(['VISIBLE', 'TEXT', 'INSTANCE_SWAP']),
    any.chance.is(0.3) ? null : any.property('COMPONENT')[1],
  ],
  renameComponentProperty: (any) => [...any.property('COMPONENT', 'COMPONENT_SET'), any.name()],
  // The value is drawn without a look at the property's type, so a text may get a component's id
  // and a switch may get "Hello".
  setComponentPropertyDefault: (any) => [
    ...any.property('COMPONENT', 'COMPONENT_SET'),
    any.chance.pick(['true', 'false', 'Hello', any.layer('COMPONENT')]),
  ],
  deleteComponentProperty: (any) => any.property('COMPONENT', 'COMPONENT_SET'),
  moveComponentProperty: (any) => [...any.property('COMPONENT', 'COMPONENT_SET'), any.index()],
  setInstanceExposed: (any) => [any.layer('INSTANCE'), any.chance.is(0.6)],
  setInstanceComponentProperty: (any) => [
    any.layer('INSTANCE'),
    any.property('COMPONENT')[1],
    any.chance.pick(['true', 'false', 'Buy', any.layer('COMPONENT')]),
  ],

  createSlot: () => [],
  convertToSlot: (any) => [any.layer('FRAME')],
  // Any property of a component is drawn here, not just those of slots.
  updateSlot: (any) => [...any.property('COMPONENT'), { slotSettings: { stretchChildOnInsert: any.chance.is(0.5) } }],
  removeSlot: (any) => any.property('COMPONENT'),
  resetSlot: (any) => [any.slot()],
  clearSlot: (any) => [any.slot()],
  addInstanceToSlot: (any) => [any.slot(), any.layer('COMPONENT')],

  // One call in five passes null, the others a behaviour whose records are all empty.
  setBehaviour: (any) => [
    any.layer('COMPONENT', 'COMPONENT_SET'),
    any.chance.is(0.2) ? null : { kind: 'switch', booleans: {}, texts: {}, numbers: {}, parts: {} },
  ],
  addBehaviourText: (any) => [any.layer('COMPONENT', 'COMPONENT_SET'), 'label', any.name()],
  addBehaviourPart: (any) => [any.layer('COMPONENT', 'COMPONENT_SET'), 'thumb', any.name()],
  addBehaviourStates: (any) => [any.layer('COMPONENT', 'COMPONENT_SET')],
  addBehaviourVariant: (any) => [any.layer('COMPONENT', 'COMPONENT_SET'), 'checked', any.name()],

  renameCollection: (any) => [any.collection(), any.name()],
  // Four of five calls name nothing, so that collections last for the many commands that need one.
  // Variables are spared in the same way below, in three of five calls.
  removeCollection: (any) => [any.chance.is(0.2) ? any.collection() : 'nothing'],
  renameVariable: (any) => [any.variable(), any.name()],
  duplicateVariable: (any) => [any.variable(), any.name()],
  removeVariable: (any) => [any.chance.is(0.4) ? any.variable() : 'nothing'],
  setVariableOrder: (any) => [any.collection(), [any.variable()]],
  // The mode may be from another collection than the variable, and the alias may point to the
  // variable itself, since each is drawn on its own.
  updateVariableValue: (any) => [
    any.variable(),
    any.mode()[1],
    any.chance.pick([7, { aliasId: any.variable() }]),
    'drag',
  ],
  updateVariableToken: (any) => [any.variable(), { unit: any.chance.pick(['px', 'none']), description: any.name() }],
  addMode: (any) => [any.collection()],
  renameMode: (any) => [...any.mode(), any.name()],
  removeMode: (any) => any.mode(),
  duplicateMode: (any) => any.mode(),
  setDefaultMode: (any) => any.mode(),
  setModeCondition: (any) => [...any.mode(), any.name()],

  setModeAttribute: (any) => [any.collection(), any.chance.pick(['data-theme', undefined])],

  detachIcon: (any) => [any.layer()],
  setIconColor: (any) => [any.layer(), { r: any.chance.number(0, 1), g: 0, b: 0, a: 1 }],
  // The picture is declared below this table. That works because the function runs only when it is
  // called, after the whole module has been evaluated.
  pasteSVG: (any) => [svgPicture, any.place(), any.place()],

  addGuide: (any) => [
    any.chance.is(0.5) ? any.currentPage() : any.layer('FRAME', 'COMPONENT'),
    any.chance.pick(['x', 'y']),
    any.place(),
  ],
  moveGuide: (any) => [...any.guide(), any.place()],
  removeGuide: (any) => any.guide(),
  // The new owner is drawn apart from the old one and may be the same frame.
  transferGuide: (any) => {
    const [ownerId, guideId] = any.guide();
    return [ownerId, any.layer('FRAME'), guideId, any.place()];
  },
} satisfies Commands;

/**
 * Brings together a turned group, a rounded rectangle, a text and a curve with a stroke but no
 * fill, so that one paste makes several kinds of layers.
 */
const svgPicture = `<svg viewBox="0 0 40 20"><g transform="rotate(10)"><rect width="20" height="10" rx="2"/><text y="8">Hi</text></g>
<path d="M0 0C10 0 10 10 20 10z" stroke="red" fill="none"/></svg>`;
