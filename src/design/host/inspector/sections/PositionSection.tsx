/*
 * Edits the position, size, rotation, radius, opacity and mirroring of the selected layers. The
 * selection is narrowed in two steps, first to unlocked layers and then to those that no component
 * places; size edits use the first set, while moves, turns and flips use the second. Shown values
 * are still read from the whole selection. Edits are built as functions that first note the
 * starting state and then turn a typed value into changes for the nodes.
 */
import { FlipHorizontalIcon } from '@phosphor-icons/react/dist/csr/FlipHorizontal';
import { FlipVerticalIcon } from '@phosphor-icons/react/dist/csr/FlipVertical';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import {
  type DesignNode,
  getUniformCornerRadius,
  isPlacedByComponent,
  type Point,
  type Size,
  setUniformCornerRadius,
  supportsCornerRadius,
} from '#design/scene';
import { labelWithShortcut, translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { PropertyNumber } from '../fields/PropertyNumber';
import { PropertyPercent } from '../fields/PropertyPercent';
import { partOf } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { placeInFrame } from '../placeInFrame';
import { resizedLayers } from '../resizedLayers';
import { Section } from '../Section';
import { sharedValue } from '../sharedValue';
import { useOpenPart } from '../useOpenPart';
import { largestRadius } from './largestRadius';
import { PositionDetails } from './PositionDetails';
import { SizingSelects } from './SizingSelects';

/** Where the layers lie, how large they are, and how they show as a whole. */
export function PositionSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, edits, fields, shared, isPlaced } = layers;
  // A narrowed set is falsy when no layer fits, and the radius field is then left out.
  const withCorners = layers.only(supportsCornerRadius);
  /** Locked layers stay where and as they are. */
  const free = layers.only(({ locked }) => !locked);
  const isLocked = !free;
  // With nothing unlocked this falls back to all the layers, so the edit below still has nodes.
  // The size fields are disabled in that case.
  const { nodes } = free ?? layers;
  // Narrowed from the unlocked layers, so both conditions hold. Of three layers, one locked and
  // one placed by a component, two can be resized and one can be moved.
  const movable = free?.only((node) => !isPlacedByComponent(editor.graph, node));
  const isFixed = !movable;
  // The fallback again names all the layers, including those that must stay put. The controls that
  // use it therefore have to be disabled by isFixed; without that they would act on locked layers.
  const { nodes: movableNodes, fields: places } = movable ?? layers;
  const [hasDetails, toggleDetails] = useOpenPart(translate('Положение и размер'));
  const size = edits('Resize layers', () => resizedLayers(editor.graph, nodes));
  const place = edits('Edit properties', () => {
    // The outer function reads the places before the change, and the inner one works out its
    // results from these, not from places that the edit has already altered.
    const before = movableNodes.map((node) => [node.id, placeInFrame(editor.graph, node)] as const);
    // The fields show coordinates from placeInFrame, so typed ones go back through the toOwn that
    // came with the same node. Just the typed axis is present in changes.
    return (changes: Partial<Point>) => before.map(([id, { toOwn }]) => [id, toOwn(changes)]);
  });
  // Resizing takes a pair of side and length: typing 120 into the width field passes width and
  // 120.
  const side = (name: keyof Size) => partOf(size, (length: number) => [name, length] as const);
  // All movable layers go to the editor in one call, not one by one.
  const flip = (axis: 'horizontal' | 'vertical') =>
    act(() =>
      editor.flipNodes(
        movableNodes.map(({ id }) => id),
        axis,
      ),
    );

  // X and Y are also disabled for layers with isPlaced, which get the sizing selects instead.
  // Those selects receive the unlocked layers alone, whereas the details receive the whole
  // selection.
  return (
    <Section
      title={translate('Положение и размер')}
      actions={
        <IconButton
          label={translate('Дополнительные параметры')}
          active={hasDetails}
          aria-expanded={hasDetails}
          onClick={toggleDetails}
        >
          <SlidersHorizontalIcon />
        </IconButton>
      }
    >
      <div className={styles.pair}>
        <PropertyNumber
          label="X"
          disabled={isPlaced || isFixed}
          value={shared((node) => placeInFrame(editor.graph, node).x)}
          edit={partOf(place, (x) => ({ x }))}
        />
        <PropertyNumber
          label="Y"
          disabled={isPlaced || isFixed}
          value={shared((node) => placeInFrame(editor.graph, node).y)}
          edit={partOf(place, (y) => ({ y }))}
        />
        <PropertyNumber
          label={translate('Ширина')}
          disabled={isLocked}
          value={shared(({ width }) => width)}
          min={0.1}
          max={100_000}
          edit={side('width')}
        />
        <PropertyNumber
          label={translate('Высота')}
          disabled={isLocked}
          value={shared(({ height }) => height)}
          min={0.1}
          max={100_000}
          edit={side('height')}
        />
        {isPlaced && free && <SizingSelects layers={free} />}
        <PropertyNumber
          label={translate('Поворот')}
          unit="°"
          disabled={isFixed}
          value={shared(({ rotation }) => rotation)}
          min={-360}
          max={360}
          edit={partOf(places, (rotation) => ({ rotation }))}
        />
        {withCorners && <RadiusField layers={withCorners} />}
      </div>
      <div className={styles.opacity}>
        <PropertyPercent
          label={translate('Непрозрачность %')}
          caption={translate('Непрозрачность')}
          value={shared(({ opacity }) => opacity)}
          edit={partOf(fields, (opacity) => ({ opacity }))}
        />
        <Button
          aria-label={translate('Отразить X')}
          disabled={isFixed}
          title={labelWithShortcut('Отразить по горизонтали', 'Shift+H')}
          onClick={() => flip('horizontal')}
        >
          <FlipHorizontalIcon />
        </Button>
        <Button
          aria-label={translate('Отразить Y')}
          disabled={isFixed}
          title={labelWithShortcut('Отразить по вертикали', 'Shift+V')}
          onClick={() => flip('vertical')}
        >
          <FlipVerticalIcon />
        </Button>
      </div>
      {hasDetails && <PositionDetails layers={layers} />}
    </Section>
  );
}

function RadiusField({ layers: { edits, nodes, shared } }: { layers: InspectedLayers }) {
  const edit = edits('Round corners', () => {
    // Limits are measured when the edit function is set up, so the values that follow are capped
    // by the same numbers.
    const limits = nodes.map((node) => [node, largestRadius(node)] as const);
    // With limits of 20 and 50, a typed radius of 30 gives 20 to the first layer and 30 to the
    // second.
    return (radius: number) =>
      limits.map(([node, largest]) => [node.id, setUniformCornerRadius(node, Math.min(radius, largest))]);
  });
  // The field allows the largest limit among the layers; otherwise a small layer would hold back
  // the larger ones.
  return (
    <PropertyNumber
      label={translate('Скругление')}
      value={shared(radiusOf)}
      min={0}
      max={Math.max(...nodes.map(largestRadius))}
      edit={edit}
    />
  );
}

/** undefined where its corners differ. */
function radiusOf(node: DesignNode): number | undefined {
  const { independentCorners, topLeftRadius, topRightRadius, bottomRightRadius, bottomLeftRadius } = node;
  // A null from the helper becomes undefined, the same answer as for differing corners.
  if (!independentCorners) return getUniformCornerRadius(node) ?? undefined;
  // Four radii of 8 give 8, while 8, 8, 8 and 0 give undefined.
  return sharedValue([topLeftRadius, topRightRadius, bottomRightRadius, bottomLeftRadius], (radius) => radius);
}
