/*
 * A table of commands that change the view, leave drawing, open sheets or share the project. Each
 * entry carries its texts and a run function that receives the editor; those with a shortcut can
 * also be reached from pressKey, the others have none here. What an entry needs before it may run
 * stands beside it in isUsable, and an entry without it counts as usable in pressShortcut.
 */
import { canShare, shareOpenProject } from '../collaboration/shareOpenProject';
import { hasLayer, isEditable } from './conditions';
import type { EditorCommand } from './EditorCommand';

export const viewCommands: readonly EditorCommand[] = [
  {
    id: 'fit-comp',
    label: 'Показать композицию целиком',
    shortcut: 'Shift+1',
    keywords: 'fit composition zoom вместить',
    run: ({ view }) => view.fitView('composition'),
  },
  {
    id: 'fit-sel',
    label: 'Перейти к выделенному',
    shortcut: 'Shift+2',
    keywords: 'fit selection zoom выделение',
    isUsable: hasLayer,
    run: ({ view }) => view.fitView('selection'),
  },
  {
    id: 'zoom-100',
    label: 'Масштаб 100%',
    shortcut: 'Mod+0',
    alsoOn: ['Shift+0', 'Mod+Shift+0'],
    alsoOnSign: ['Mod+0'],
    worksDuring: ['edits', 'typing'],
    keywords: 'zoom 100 reset масштаб shift+0',
    // In a text the key must come with Ctrl or Command: Mod+0 resets the zoom there, while Shift+0
    // still types its character.
    run: ({ view }) => view.stepZoom('reset'),
  },
  {
    id: 'zoom-in',
    label: 'Приблизить холст',
    shortcut: 'Mod+=',
    alsoOn: ['Mod+Shift+=', 'Mod++', 'Mod+Shift++'],
    alsoOnSign: ['Mod+=', 'Mod++'],
    worksDuring: ['edits', 'typing'],
    keywords: 'zoom in plus приблизить масштаб',
    // In "Mod++" the first plus separates and the last one is the key itself.
    run: ({ view }) => view.stepZoom('in'),
  },
  {
    id: 'zoom-out',
    label: 'Отдалить холст',
    shortcut: 'Mod+-',
    alsoOn: ['Mod+Shift+-'],
    alsoOnSign: ['Mod+-'],
    worksDuring: ['edits', 'typing'],
    keywords: 'zoom out minus отдалить масштаб',
    run: ({ view }) => view.stepZoom('out'),
  },
  {
    id: 'cancel-escape',
    label: 'Закончить рисование / закрыть панель',
    shortcut: 'Escape',
    keywords: 'escape finish cancel close закончить отмена закрыть',
    // For the Escape key stepBack runs this last, when there was no panel to close and no choice
    // of several layers to drop. It doesn't ask isUsable, so a condition added here would not hold
    // back that key.
    run: ({ canvas }) => canvas.leaveDrawing(),
  },
  {
    id: 'composition-settings',
    label: 'Размер и длительность композиции',
    keywords:
      'composition settings size duration fps slow slower fast faster speed медленно медленнее быстро быстрее скорость темп повільно повільніше швидко швидше швидкість',
    isUsable: isEditable,
    run: ({ screen }) => screen.openSheet('compositionSettings'),
  },
  {
    id: 'export',
    label: 'Экспорт',
    keywords: 'export render video mp4 lottie tgs svg png экспорт',
    run: (editor) => editor.screen.openSheet('export'),
  },
  {
    id: 'addons',
    label: 'Дополнения',
    keywords: 'addons packs shapes effects presets дополнения наборы фигуры эффекты пресеты',
    isUsable: isEditable,
    run: ({ screen }) => screen.openSheet('addons'),
  },
  {
    id: 'plugins',
    label: 'Плагины редактора',
    keywords: 'plugins extensions scripts tools плагины расширения скрипты инструменты',
    isUsable: isEditable,
    run: ({ screen }) => screen.openSheet('plugins'),
  },
  {
    id: 'share-project',
    label: 'Сделать совместным',
    keywords: 'share collaborate together invite совместный поделиться пригласить',
    isUsable: canShare,
    run: shareOpenProject,
  },
];
