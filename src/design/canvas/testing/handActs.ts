/*
 * Two random acts for a walk through designs, each split into a choice and a run. Choosing draws
 * plain values by chance, and running takes these same values and replays them on an editor, so
 * that chance plays no part in the run. Both runs end in the local drag, which presses a tool from
 * the table of tools, moves it and then commits or cancels.
 */
import type { Editor, EditorTool } from '#design/editor';
import { act, type LongerAct } from '#design/editor/testing/walk';
import { getNodeSpace, type Point } from '#design/scene';
import { finishPath } from '../drags/startPenDrag';
import { toolsInHand } from '../pointer/toolsInHand';
import { at } from './drags';

/** What a hand does on the canvas, for the walk through designs. */
export const handActs: Readonly<Record<string, LongerAct>> = {
  /** On a layer, on its handles or beside it. */
  'drag with the arrow': act({
    choose: (any) => {
      const { chance } = any;
      // Shares of the layer's size: 0, 0.5 and 1 meet its corners and middles, and -0.1 lies just
      // outside. Repeated values come up more often.
      const side = () => chance.pick([-0.1, 0, 0, 0.5, 0.5, 1, 1, chance.number(0, 1)]);
      const held = { shift: chance.is(0.15), alt: chance.is(0.15), control: chance.is(0.15) };
      return [any.some(), { x: side(), y: side() }, way(any), held, chance.is(0.8)];
    },
    run(editor, ids: string[], place: Point, moves: Point[], held: Held, commits: boolean) {
      const [node] = editor.graph.getNodes(ids);
      if (!node) return;
      editor.select(ids);
      const own = { x: place.x * node.width, y: place.y * node.height };
      drag(editor, 'SELECT', { start: getNodeSpace(editor.graph).toWorld(node, own), moves, held, commits });
    },
  }),
  draw: act({
    choose: (any) => [any.chance.pick(drawingTools), { x: any.place(), y: any.place() }, way(any), any.chance.is(0.8)],
    run(editor, tool: EditorTool, start: Point, moves: Point[], commits: boolean) {
      drag(editor, tool, { start, moves, held: {}, commits });
      // A path or text left open would reach into the next act.
      if (editor.state.penState) finishPath(editor, false);
      if (editor.state.editingTextId) editor.textEditing.leaveText();
      editor.setTool('SELECT');
    },
  }),
};

interface Held {
  readonly shift?: boolean;
  readonly alt?: boolean;
  readonly control?: boolean;
}

/**
 * Read only when an act chooses, so it may stand below the acts.
 */
const drawingTools = (Object.keys(toolsInHand) as EditorTool[]).filter(
  (tool) => !['SELECT', 'HAND', 'COMMENT'].includes(tool),
);

/** Places that the hand comes through, from where it began. */
function way({ chance }: Parameters<LongerAct['choose']>[0]): Point[] {
  return Array.from({ length: chance.whole(0, 3) }, () => ({ x: chance.whole(-300, 300), y: chance.whole(-300, 300) }));
}

interface HandDrag {
  readonly start: Point;
  readonly moves: readonly Point[];
  readonly held: Held;
  readonly commits: boolean;
}

function drag(editor: Editor, tool: EditorTool, { start, moves, held, commits }: HandDrag): void {
  // Without pan and at zoom 1, a point on the canvas is the same on the screen, as the made
  // pointer claims.
  editor.store.setState({ panX: 0, panY: 0, zoom: 1 });
  editor.setTool(tool);
  const endEdit = editor.beginInteractiveEdit();
  const started = toolsInHand[tool].press(editor, at(start.x, start.y, held));
  for (const { x, y } of moves) started?.move(at(start.x + x, start.y + y, held));
  if (commits) started?.commit();
  else started?.cancel();
  endEdit();
}
