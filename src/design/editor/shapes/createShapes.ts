/*
 * Creates layers with a default style and gives frames preset sizes, each within a recorded step.
 * `createShape` is the common way in: it settles the parent, the name and the style, and
 * `createFrameFromPreset` adds the place in the view, the selection and the change of tool.
 * Resizing also carries the children and instances along, which needs their sizes from before the
 * write.
 */
import {
  type DesignNode,
  type DesignNodeType,
  getSnapshotChildren,
  isRowOrColumn,
  keepInstanceSizes,
  type NodeChanges,
  resizeChildrenByConstraints,
  type Size,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { inkOn } from '../drawing/inkOn';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';
import type { EditorTool } from '../state/EditorState';
import { writeLayer } from '../update/writeLayer';
import { viewCenter } from '../view/ViewportSize';
import { defaultShapeStyle } from './defaultShapeStyle';
import { newLayerName } from './layerNames';

/** New layers, and frames of the sizes that devices have. */
export function createShapes(context: EditorContext) {
  const { recordStep, setSelectedIds, setActiveTool } = context;

  /** Answers with its id. */
  function createShape(
    type: DesignNodeType,
    x: number,
    y: number,
    width: number,
    height: number,
    parentId?: string,
    name?: string,
  ): string {
    const { graph, state } = context;
    // A parent that is not given or no longer exists is replaced by the current page.
    const place = parentId && graph.getNode(parentId) ? parentId : state.currentPageId;
    return recordStep(`Create ${type.toLowerCase()}`, () => {
      // Asked before anything is created; the throw means that a caller gets either an id of a new
      // layer or an error.
      if (!ensureInstancePartsEditable(context, [place]))
        throw new Error('Cannot add a layer to the locked part of an instance');
      const fields = { x, y, width, height, name: name ?? newLayerName(graph, type, place) };
      const style = defaultShapeStyle(type, { theme: state.theme, ink: inkOn(context, place) });
      // The fields come after the style, so the given position, size and name win over its
      // defaults.
      return graph.createNode(type, place, { ...style, ...fields }).id;
    });
  }

  return {
    createShape,
    setTool: (tool: EditorTool) => setActiveTool(tool),

    /** In the middle of the view, on whole pixels: its edges would be blurred. */
    createFrameFromPreset({ name, width, height }: Size & { readonly name: string }): string {
      const center = viewCenter(context.getViewportSize(), context.state);
      // With the centre at 500, a width of 375 gives 312.5, which becomes 313.
      const x = Math.round(center.x - width / 2);
      const y = Math.round(center.y - height / 2);
      const frameId = recordStep('Create frame', () => {
        const id = createShape('FRAME', x, y, width, height, context.state.currentPageId, name);
        setSelectedIds(new Set([id]));
        return id;
      });
      setActiveTool('SELECT');
      return frameId;
    },

    resizeFrameToPreset(frameId: string, size: Size): void {
      const { graph } = context;
      const frame = graph.getNode(frameId);
      // This also ends the call for an id that isn't in the graph.
      if (frame?.type !== 'FRAME') return;
      const fields = presetSizeFields(frame, size, graph.parentOf(frame));
      // All fields are compared, not just the size: a frame of the right width that still follows
      // its content is changed. If all are equal, no step is recorded.
      if (Object.entries(fields).every(([field, value]) => Reflect.get(frame, field) === value)) return;
      recordStep('Resize frame to preset', () => {
        const { width, height } = frame;
        const old = getSnapshotChildren(graph, frameId);
        // Taken before the write, since the frame and its children change below. Without a
        // snapshot it holds the frame alone.
        const before = new Map<string, Size>([[frameId, { width, height }], ...(old ?? [])]);
        writeLayer(graph, frameId, fields);
        // Children move by their constraints from the old size to the new one; without a snapshot
        // none are moved.
        const moved = old ? resizeChildrenByConstraints(graph, frameId, { width, height }, size, old) : [];
        for (const [id, changes] of moved) graph.updateNode(id, changes);
        // Comes last, when the frame and its children have their new sizes to set against the old
        // ones.
        keepInstanceSizes(graph, before);
      });
    },
  };
}

/** A frame of this size no longer follows its parent or its content. */
function presetSizeFields({ layoutAlignSelf, layoutPositioning }: DesignNode, size: Size, parent?: DesignNode) {
  const isInRow = parent !== undefined && isRowOrColumn(parent);
  // An `AUTO` layer is stretched only by a row or column that stretches its children, and not if
  // it is placed absolutely. Only then does it become `MIN`, as does one with `STRETCH` of its
  // own; otherwise the alignment stays.
  const isStretchedByParent =
    layoutAlignSelf === 'AUTO' && isInRow && layoutPositioning !== 'ABSOLUTE' && parent.counterAxisAlign === 'STRETCH';
  return {
    width: size.width,
    height: size.height,
    primaryAxisSizing: 'FIXED',
    counterAxisSizing: 'FIXED',
    layoutGrow: 0,
    layoutAlignSelf: layoutAlignSelf === 'STRETCH' || isStretchedByParent ? 'MIN' : layoutAlignSelf,
  } satisfies NodeChanges;
}
