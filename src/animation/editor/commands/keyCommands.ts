/*
 * Describes the commands for keyframes: easing, hold, jumping between keys, showing properties in
 * the timeline, the key mode and setting new keys. The commands that show properties are built by
 * revealing, which announces the choice as an event on the editor's own event target and then
 * brings the timeline forward. It is a function declaration, so it can be called while the list
 * above it is being built.
 */
import type { AnimatableProperty } from '#animation/document';
import { fire } from '#platform';
import { canEditKeys, canEditKeysOrLayer, canEditLayer } from './conditions';
import type { EditorCommand } from './EditorCommand';
import { keyTransformAtPlayhead } from './keyTransformAtPlayhead';

export const keyCommands: readonly EditorCommand[] = [
  {
    id: 'easy-ease',
    label: 'Easy Ease (плавное ускорение)',
    shortcut: 'F9',
    keywords: 'easy ease smooth easing curve плавно',
    isUsable: canEditKeysOrLayer,
    // Takes no list of keys, which fits a condition that a selected layer alone can meet.
    run: ({ keys }) => keys.applyEasyEase('ease-in-out'),
  },
  {
    id: 'easy-ease-in',
    label: 'Easy Ease In',
    shortcut: 'Shift+F9',
    keywords: 'easy ease in curve разгон',
    isUsable: canEditKeysOrLayer,
    run: ({ keys }) => keys.applyEasyEase('ease-in'),
  },
  {
    id: 'easy-ease-out',
    label: 'Easy Ease Out',
    shortcut: 'Mod+Shift+F9',
    keywords: 'easy ease out curve торможение',
    isUsable: canEditKeysOrLayer,
    run: ({ keys }) => keys.applyEasyEase('ease-out'),
  },
  {
    id: 'toggle-hold',
    label: 'Переключить Hold',
    shortcut: 'Mod+Alt+H',
    keywords: 'hold keyframe step стоп-кадр',
    isUsable: canEditKeys,
    // The selected keys are named here, so canEditKeys is asked: with a layer alone the list would
    // be empty.
    run: ({ keys, state }) => keys.toggleHoldKeys(state.selectedKeys),
  },
  {
    id: 'jump-prev-key',
    label: 'Перейти к предыдущему ключу',
    shortcut: 'J',
    keywords: 'previous keyframe jump назад ключ alt',
    // There is no isUsable, so the jumps stay enabled in a read-only project too.
    run: ({ playback }) => playback.jumpToAdjacentKey('prev'),
  },
  {
    id: 'jump-next-key',
    label: 'Перейти к следующему ключу',
    shortcut: 'Shift+K',
    keywords: 'next keyframe jump вперёд ключ alt',
    run: ({ playback }) => playback.jumpToAdjacentKey('next'),
  },
  {
    id: 'jump-prev-key-alt',
    label: 'Предыдущий ключ (стрелка)',
    shortcut: 'Alt+ArrowLeft',
    keywords: 'previous keyframe arrow назад ключ',
    run: ({ playback }) => playback.jumpToAdjacentKey('prev'),
  },
  {
    id: 'jump-next-key-alt',
    label: 'Следующий ключ (стрелка)',
    shortcut: 'Alt+ArrowRight',
    keywords: 'next keyframe arrow вперёд ключ',
    run: ({ playback }) => playback.jumpToAdjacentKey('next'),
  },
  {
    id: 'reveal-position',
    label: 'Показать Position на таймлайне',
    keywords: 'position x y reveal свойства',
    ...revealing('P', ['x', 'y']),
  },
  {
    id: 'reveal-scale',
    label: 'Показать Scale на таймлайне',
    keywords: 'scale reveal масштаб свойства',
    ...revealing('S', ['scaleX', 'scaleY']),
  },
  {
    id: 'reveal-rotation',
    label: 'Показать Rotation на таймлайне',
    keywords: 'rotation reveal поворот свойства',
    ...revealing('R', ['rotation']),
  },
  {
    id: 'reveal-opacity',
    label: 'Показать Opacity на таймлайне',
    keywords: 'opacity transparency reveal прозрачность',
    ...revealing('T', ['opacity']),
  },
  {
    id: 'reveal-anchor',
    label: 'Показать Anchor Point на таймлайне',
    keywords: 'anchor point reveal якорь',
    ...revealing('A', ['anchorX', 'anchorY']),
  },
  {
    id: 'reveal-animated',
    label: 'Показать все ключи слоя',
    keywords: 'animated keyframes u reveal ключи',
    ...revealing('U'),
  },
  {
    id: 'mode-ae',
    label: 'Режим ключей: After Effects',
    keywords: 'after effects desktop keyframe mode',
    run: ({ screen }) => screen.setKeyframeMode('ae'),
  },
  {
    id: 'mode-alight',
    label: 'Режим ключей: Alight Motion',
    keywords: 'alight motion mobile touch keyframe mode',
    run: ({ screen }) => screen.setKeyframeMode('alight'),
  },
  {
    id: 'add-key',
    label: 'Поставить ключ (Трансформация)',
    shortcut: 'K',
    keywords: 'keyframe transform ключ',
    isUsable: canEditLayer,
    run: keyTransformAtPlayhead,
  },
];

/** Shows these of the selected layer's properties in the timeline, or those with keys. With Shift, what shows already stays. */
function revealing(shortcut: string, properties?: readonly AnimatableProperty[]) {
  // The result is spread into a command. For "P" it holds the shortcut P and the second
  // combination Shift+P; without properties, as for "U", animatedOnly becomes true and the
  // properties field is left out. The satisfies clause gives run its parameter types without
  // widening the result.
  return {
    shortcut,
    alsoOn: [`Shift+${shortcut}`],
    // The palette passes no press, so additive is then false, as for the plain key; Shift+P gives
    // true.
    run(editor, press) {
      const detail = {
        ...(properties && { properties }),
        animatedOnly: !properties,
        additive: press?.shiftKey === true,
      };
      fire(editor.services.events, 'brindlarc:timeline-reveal', detail);
      editor.screen.showPanel('timeline');
    },
  } satisfies Partial<EditorCommand>;
}
