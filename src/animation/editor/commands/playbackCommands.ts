/*
 * Describes the commands that move the playhead, play, loop or open the effects. Steps by frames
 * go through the playback part, while jumps to a fixed time go through stopAt, which writes to the
 * store directly. No condition here looks at isReadOnly, so all of them also serve a project that
 * can only be watched.
 */
import type { Editor } from '../Editor';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { hasLayer } from './conditions';
import type { EditorCommand } from './EditorCommand';

export const playbackCommands: readonly EditorCommand[] = [
  {
    id: 'play-pause',
    label: 'Воспроизведение / пауза',
    shortcut: 'Space',
    keywords: 'play pause playback hand панорамирование воспроизведение',
    run: ({ playback }) => playback.togglePlayback(),
  },
  {
    id: 'prev-frame',
    label: 'Кадр назад',
    shortcut: ',',
    alsoOn: ['PageUp'],
    alsoOnApple: ['Mod+ArrowLeft'],
    keywords: 'previous frame step кадр назад pageup',
    // The sign gives the direction and the number the frames: -1 is one back, and the Shift
    // entries below use 10.
    run: ({ playback }) => playback.stepFrames(-1),
  },
  {
    id: 'next-frame',
    label: 'Кадр вперёд',
    shortcut: '.',
    alsoOn: ['PageDown'],
    alsoOnApple: ['Mod+ArrowRight'],
    keywords: 'next frame step кадр вперёд pagedown',
    run: ({ playback }) => playback.stepFrames(1),
  },
  {
    id: 'prev-10-frames',
    label: '10 кадров назад',
    shortcut: 'Shift+,',
    alsoOn: ['Shift+PageUp'],
    alsoOnApple: ['Mod+Shift+ArrowLeft'],
    keywords: 'previous 10 frames step 10 кадров назад',
    run: ({ playback }) => playback.stepFrames(-10),
  },
  {
    id: 'next-10-frames',
    label: '10 кадров вперёд',
    shortcut: 'Shift+.',
    alsoOn: ['Shift+PageDown'],
    alsoOnApple: ['Mod+Shift+ArrowRight'],
    keywords: 'next 10 frames step 10 кадров вперёд',
    run: ({ playback }) => playback.stepFrames(10),
  },
  {
    id: 'go-start',
    label: 'В начало композиции',
    shortcut: 'Home',
    alsoOn: ['Shift+Home'],
    keywords: 'start beginning начало',
    run: (editor) => stopAt(editor, 0),
  },
  {
    id: 'go-end',
    label: 'В конец композиции',
    shortcut: 'End',
    alsoOn: ['Shift+End'],
    keywords: 'end finish конец',
    run: (editor) => stopAt(editor, editor.state.view.duration),
  },
  {
    id: 'jump-in',
    label: 'Перейти к началу слоя',
    shortcut: 'I',
    keywords: 'in point start layer начало слоя',
    isUsable: hasLayer,
    // hasLayer makes sure there is a layer; were there none, undefined would turn into 0 through
    // stopAt's default.
    run: (editor) => stopAt(editor, selectedLayerOf(editor.state)?.inPoint),
  },
  {
    id: 'jump-out',
    label: 'Перейти к концу слоя',
    shortcut: 'O',
    keywords: 'out point end layer конец слоя',
    isUsable: hasLayer,
    run: (editor) => stopAt(editor, selectedLayerOf(editor.state)?.outPoint),
  },
  {
    id: 'toggle-loop',
    label: 'Переключить цикл',
    shortcut: 'B',
    keywords: 'loop repeat цикл',
    run: ({ playback }) => playback.toggleLoop(),
  },
  {
    id: 'open-effects',
    label: 'Открыть эффекты слоя',
    shortcut: 'E',
    keywords: 'effects fx after effects эффекты',
    isUsable: hasLayer,
    // A second press goes back: from the effects to the timeline, from any other panel to the
    // effects.
    run: ({ screen, state }) => screen.showPanel(state.activePanel === 'effects' ? 'timeline' : 'effects'),
  },
];

/**
 * Playing ends and the time is set in one update, so readers of the store get both together. The
 * default catches undefined only; any given time is kept.
 */
function stopAt({ store }: Editor, time = 0): void {
  store.setState({ playing: false, time });
}
