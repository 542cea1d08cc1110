/*
 * Builds a folded inspector section that aligns and distributes the layers, pins them and moves
 * them into another container. The constraint selects show for layers that are not in a container;
 * PositionDetails offers them for the others. The container list is component state, filled when
 * the select is pressed or focused, and a choice moves the layers in one recorded step.
 */
import { useState } from 'react';
import type { Editor } from '#design/editor';
import { getConstraints } from '#design/scene';
import { translate } from '#platform';
import { SelectField } from '#platform/ui';
import { PropertySelect } from '../fields/PropertySelect';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { FoldedSection } from '../Section';
import { translated } from '../translated';
import { AlignButtons } from './AlignButtons';
import { DistributeButtons } from './DistributeButtons';

/** How the layers lie to each other and to what is around them. */
export function PlacementSection({ layers }: { layers: InspectedLayers }) {
  // The selects read through getConstraints, which takes the graph too, but write the plain field
  // of one axis, so the other axis stays as it is.
  const { editor, shared, fields, isInContainer } = layers;
  // The content is passed as a function, so its elements are not created until FoldedSection calls
  // it.
  return (
    <FoldedSection title={translate('Выравнивание и привязки')}>
      {() => (
        <>
          <AlignButtons layers={layers} />
          <div className={styles.pair}>
            <DistributeButtons layers={layers} />
          </div>
          {!isInContainer && (
            <>
              <PropertySelect
                label={translate('Привязка по горизонтали')}
                options={translated(constraints)}
                value={shared((node) => getConstraints(editor.graph, node).horizontalConstraint)}
                onChange={(horizontalConstraint) => fields.set({ horizontalConstraint })}
              />
              <PropertySelect
                label={translate('Привязка по вертикали')}
                options={translated(constraints)}
                value={shared((node) => getConstraints(editor.graph, node).verticalConstraint)}
                onChange={(verticalConstraint) => fields.set({ verticalConstraint })}
              />
            </>
          )}
          <ContainerSelect {...layers} />
        </>
      )}
    </FoldedSection>
  );
}

/** Puts the layers into another one. Its list is made when somebody wants to see it: large designs have thousands of frames. */
function ContainerSelect({ editor, act, nodes, arePlacedByComponents }: InspectedLayers) {
  const [containers, setContainers] = useState<{ id: string; name: string }[]>([]);
  // Runs on pointer down as well as on focus, so a select that already has the focus gets a new
  // list when pressed again.
  const find = () => setContainers(possibleContainers(editor, nodes));

  function moveInto(id: string): void {
    // The list is a snapshot, so the chosen container may be gone by now; then nothing happens.
    const target = editor.getNode(id);
    if (!target) return;
    act(() =>
      editor.recordStep('Move layers', () => {
        // Layers that already lie in the target are sent to the index after its last child: with
        // three children that is 3.
        for (const node of nodes)
          if (node.parentId === id) editor.reorderChildWithUndo(node.id, id, target.childIds.length);
        editor.reparentNodes(
          nodes.map((node) => node.id),
          id,
        );
      }),
    );
  }

  // The value is fixed, so the field works as a command and does not show where the layers lie
  // now.
  return (
    <SelectField
      aria-label={translate('Переместить внутрь')}
      disabled={arePlacedByComponents}
      options={[{ id: '', name: translate('Выберите фрейм или группу') }, ...containers]}
      value=""
      onPointerDown={find}
      onFocus={find}
      onChange={moveInto}
    />
  );
}

/** Frames and groups of the whole document that take all the layers, without the fixed parts of instances. */
function possibleContainers(
  { graph, state, acceptsChildren, createPlaceCheck }: Editor,
  nodes: InspectedLayers['nodes'],
) {
  // One check is made for all the ids and then asked about many nodes. These functions are taken
  // off the editor by destructuring, so they must work without it as their receiver.
  const takesAll = createPlaceCheck(nodes.map(({ id }) => id));
  // The current page passes whatever its type, so layers can also leave their frames for the page
  // itself. takesAll comes last and runs just for nodes that passed the other tests.
  return [...graph.getAllNodes()]
    .filter(
      ({ id, type }) =>
        (id === state.currentPageId ||
          ((type === 'FRAME' || type === 'GROUP') &&
            acceptsChildren(id) &&
            !graph.getNode(graph.pageOf(id) ?? '')?.internalOnly)) &&
        takesAll(id),
    )
    .map(({ id, name }) => ({ id, name }));
}

/**
 * The ids are the stored constraint values; the names are translated during rendering.
 */
const constraints = [
  { id: 'MIN', name: 'В начале' },
  { id: 'CENTER', name: 'По центру' },
  { id: 'MAX', name: 'В конце' },
  { id: 'STRETCH', name: 'Растянуть' },
  { id: 'SCALE', name: 'Масштабировать' },
] as const;
