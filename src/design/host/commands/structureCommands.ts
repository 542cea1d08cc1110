import { areNeighbours, areSeveralNeighbours, type DesignCommand } from './DesignCommand';

const category = 'Слои и порядок';

/** What puts layers into others and takes them out. */
export const structureCommands = [
  {
    id: 'group',
    label: 'Группировать',
    category,
    keys: ['Mod+G'],
    keywords: 'group группа',
    isUsable: areSeveralNeighbours,
    run: (editor) => editor.groupSelected(),
  },
  {
    id: 'ungroup',
    label: 'Разгруппировать',
    category,
    keys: ['Mod+Shift+G'],
    keywords: 'ungroup unframe разгруппировать',
    isUsable: (editor) => editor.canUnframeSelection(),
    run: (editor) => editor.unframeSelection(),
  },
  {
    id: 'frame-selection',
    label: 'Обернуть во фрейм',
    category,
    keys: ['Mod+Alt+G'],
    keywords: 'frame wrap фрейм',
    isUsable: areNeighbours,
    run: (editor) => editor.frameSelection(),
  },
  {
    id: 'autolayout',
    label: 'Обернуть в автолейаут',
    category,
    keys: ['Shift+A'],
    keywords: 'auto layout stack автолейаут',
    isUsable: areNeighbours,
    run: (editor) => editor.wrapInAutoLayout(),
  },
  {
    id: 'component',
    label: 'Создать компонент',
    category,
    keys: ['Mod+Alt+K'],
    keywords: 'component компонент',
    isUsable: (editor) =>
      areNeighbours(editor) &&
      !editor.getSelectedNodes().some(({ type }) => type === 'COMPONENT' || type === 'COMPONENT_SET'),
    run: (editor) => editor.createComponentFromSelection(),
  },
] as const satisfies readonly DesignCommand[];
