/*
 * Gathers the state that a host shell needs for its bars and routes the shell's commands to
 * runChromeAction. The playback frame travels the other way round: the screen hands it in through
 * the returned setter, and it goes out with the next report.
 */
import { useState } from 'react';
import { defaultChromeState, type NativeFrame } from '#platform';
import { useNativeChrome } from '#platform/ui';
import { drawingBarOf } from '../../canvas/tools/canvasTools';
import { canBringBack, canTakeBack } from '../../document/undo/canTakeBack';
import { useEditor } from '../../useEditor';
import { activeToolOf } from '../dock/activeToolOf';
import { runChromeAction } from './runChromeAction';

/** Lets a host shell draw the editor's bars. The screen then leaves out its own, and keeps a place free for the playback controls. */
export function useEditorChrome(): { isNative: boolean; setPlaybackFrame(frame: NativeFrame | null): void } {
  const editor = useEditor();
  const [playbackFrame, setPlaybackFrame] = useState<NativeFrame | null>(null);
  // These fields are spread over the defaults below, so their names have to match those of the
  // chrome state.
  const shown = useEditor((state) => ({
    title: state.view.title,
    closing: state.closing,
    canUndo: canTakeBack(state),
    canRedo: canBringBack(state),
    playing: state.playing,
    loop: state.loop,
    expanded: state.expanded,
    playbackVisible: !drawingBarOf(state),
    activeTool: activeToolOf(state) || 'movement',
  }));
  const isEmbedded = useEditor((state) => state.isEmbedded);
  // An embedded editor passes false here and also reports isNative as false, so it keeps its own
  // bars even inside a shell.
  const isDrawn = useNativeChrome(
    !isEmbedded,
    { ...defaultChromeState, screen: 'editor', page: 'home', ...shown, playbackFrame },
    (action) => runChromeAction(editor, action),
  );
  return { isNative: isDrawn && !isEmbedded, setPlaybackFrame };
}
