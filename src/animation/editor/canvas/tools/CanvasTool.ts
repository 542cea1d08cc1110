import type { Icon } from '@phosphor-icons/react';
import type { Layer } from '#animation/document';
import type { Vector } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import type { Editor } from '../../Editor';

/** All that the editor knows of one tool. Texts are source texts. */
export interface CanvasTool {
  name: string;
  icon: Icon;
  /** How the mouse looks where it is over no handle, and while it is held down. */
  cursor?: string;
  pressedCursor?: string;
  /** What of the selection it can take hold of: the frame around layers, or the points of a path. */
  handles?: 'frame' | 'points';
  /** The dock and the host shell's toolbar show it under this name. */
  dockItem?: 'movement' | 'pen';
  /** For a tool that draws something new. It is offered beside the shapes, and its bar replaces the playback controls. */
  drawing?: DrawingBar & { note: string };

  /** For a tool that takes more than taking it up. */
  choose?(editor: Editor): void;
  /** The pointer goes down on the canvas. `layerUnder` looks there for a layer that isn't locked, `layerBeside` where there is none for one close by. */
  press(editor: Editor, event: PointerEvent, layerUnder: FindLayer, layerBeside: FindLayer): void;
  pressTwice?(editor: Editor, layer: Layer): void;
  /** Its strokes begin with the press. Others wait until that is clearly no click. */
  drawsAtOnce?: true;
  /** The pointer has gone on along `way`, in composition units, since `press` began at `start` a gesture that draws. */
  move?(editor: Editor, way: readonly Vector[], start: Vector, event: PointerEvent): void;
  /** It is lifted. When it gets lost instead, `penPoints` go back to what they were before it came. */
  end?(editor: Editor, point: Vector, start: Vector): void;
}

export type FindLayer = () => Layer | undefined;

/** Under the canvas while something is drawn. */
export interface DrawingBar {
  /** A finished text. */
  hint(state: AnimationEditorState): string;
  buttons: readonly DrawingButton[];
}

export interface DrawingButton {
  label: string;
  icon?: Icon;
  /** The label is only its tooltip. */
  isRound?: boolean;
  isMain?: boolean;
  /** It always is when this is absent. */
  isUsable?(state: AnimationEditorState): boolean;
  run(editor: Editor): void;
}
