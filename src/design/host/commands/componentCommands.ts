import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import { placeInstance } from '../layers/placeInstance';
import { areNeighbours, areSeveralNeighbours, type DesignCommand } from './DesignCommand';

const category = 'Компоненты';

/** The selected layer, when it is the only one and of this type. */
function single({ graph, state }: Editor, type: DesignNode['type']): DesignNode | undefined {
  const [node, ...others] = graph.getNodes(state.selectedIds);
  return !others.length && node?.type === type ? node : undefined;
}

/** What is done with components and their instances. */
export const componentCommands = [
  {
    id: 'create-instance',
    label: 'Создать экземпляр',
    category,
    keywords: 'instance component экземпляр компонент',
    isUsable: (editor) => single(editor, 'COMPONENT') !== undefined,
    run(editor) {
      const component = single(editor, 'COMPONENT');
      if (!component) return;
      const id = editor.recordStep('Create instance', () => {
        const made = placeInstance(editor, component.id);
        // The next press gives another one.
        editor.select([component.id]);
        return made;
      });
      // It lies beside the component, which may fill a phone.
      if (id) editor.keepNodesInView([id], 24);
    },
  },
  {
    id: 'combine-variants',
    label: 'Объединить варианты',
    category,
    keywords: 'variants component set combine варианты набор',
    isUsable: (editor) =>
      areSeveralNeighbours(editor) &&
      editor.graph.getNodes(editor.state.selectedIds).every(({ type }) => type === 'COMPONENT'),
    run(editor) {
      const [, ...others] = editor.state.selectedIds;
      editor.recordStep('Create component set', () => {
        editor.createComponentSetFromComponents();
        // Names such as “Sun” and “Moon” say no values, and instances couldn't choose one.
        editor.settleVariants(others);
      });
    },
  },
  {
    id: 'main-component',
    label: 'Перейти к главному компоненту',
    category,
    keywords: 'go to main component исходный компонент',
    isUsable: (editor) => single(editor, 'INSTANCE') !== undefined,
    run: (editor) => editor.goToMainComponent(),
  },
  {
    id: 'detach-instance',
    label: 'Отсоединить экземпляр',
    category,
    keywords: 'detach instance unlink отвязать компонент',
    // What an instance shows comes with its component.
    isUsable: (editor) => single(editor, 'INSTANCE') !== undefined && areNeighbours(editor),
    run: (editor) => editor.detachInstance(),
  },
] as const satisfies readonly DesignCommand[];
