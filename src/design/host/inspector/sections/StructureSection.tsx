import type { Editor } from '#design/editor';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { FoldedSection } from '../Section';

/** Makes components, frames and joined shapes of the layers, and takes them apart again. */
export function StructureSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, nodes, canBeWrapped } = layers;
  return (
    <FoldedSection title={translate('Компоненты и структура')}>
      {() => (
        <>
          {actions
            .filter(({ fits }) => fits?.(layers) ?? true)
            .map(({ name, joins = false, run }) => (
              <Button key={name} disabled={joins && !canBeWrapped} onClick={() => act(() => run(layers))}>
                {translate(name)}
              </Button>
            ))}
          <div className={styles.pair}>
            {operations.map(({ id, name }) => (
              <Button
                key={id}
                disabled={nodes.length < 2 || !canBeWrapped}
                onClick={() => act(() => joinLayers(editor, id))}
              >
                {translate(name)}
              </Button>
            ))}
          </div>
        </>
      )}
    </FoldedSection>
  );
}

interface StructureAction {
  name: string;
  fits?(layers: InspectedLayers): boolean;
  /** Makes one layer of all. */
  joins?: boolean;
  run(layers: InspectedLayers): unknown;
}

const actions: readonly StructureAction[] = [
  { name: 'Создать компонент', joins: true, run: ({ editor }) => editor.createComponentFromSelection() },
  {
    name: 'Создать экземпляр',
    fits: ({ node }) => node.type === 'COMPONENT',
    run: ({ editor, node }) => editor.createInstanceFromComponent(node.id),
  },
  {
    name: 'Объединить варианты',
    joins: true,
    fits: ({ nodes }) => nodes.length > 1 && nodes.every(({ type }) => type === 'COMPONENT'),
    run: ({ editor }) => editor.createComponentSetFromComponents(),
  },
  {
    name: 'Отсоединить экземпляр',
    fits: ({ node }) => node.type === 'INSTANCE',
    run: ({ editor }) => editor.detachInstance(),
  },
  { name: 'Обернуть во фрейм', joins: true, run: ({ editor }) => editor.frameSelection() },
  {
    name: 'Разгруппировать',
    fits: ({ editor }) => editor.canUnframeSelection(),
    run: ({ editor }) => editor.unframeSelection(),
  },
];

type Operation = Parameters<Editor['booleanOperationSelected']>[0];

/** Nothing can be joined while no canvas shows the design. */
function joinLayers(editor: Editor, operation: Operation): void {
  if (editor.booleanOperationSelected(operation) || !editor.renderer) return;
  throw new Error('Картинки, эмодзи и заблокированные слои нельзя объединить в одну фигуру.');
}

const operations: readonly { id: Operation; name: string }[] = [
  { id: 'UNION', name: 'Объединение' },
  { id: 'SUBTRACT', name: 'Вычитание' },
  { id: 'INTERSECT', name: 'Пересечение' },
  { id: 'EXCLUDE', name: 'Исключение' },
];
