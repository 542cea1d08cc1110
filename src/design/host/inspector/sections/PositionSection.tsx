import { FlipHorizontalIcon } from '@phosphor-icons/react/dist/csr/FlipHorizontal';
import { FlipVerticalIcon } from '@phosphor-icons/react/dist/csr/FlipVertical';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { useState } from 'react';
import { getUniformCornerRadius, type Size, setUniformCornerRadius, supportsCornerRadius } from '#design/scene';
import { labelWithShortcut, translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { PropertyNumber } from '../fields/PropertyNumber';
import { PropertyPercent } from '../fields/PropertyPercent';
import { partOf } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { resizedLayers } from '../resizedLayers';
import { Section } from '../Section';
import { largestRadius } from './largestRadius';
import { PositionDetails } from './PositionDetails';
import { SizingSelects } from './SizingSelects';

/** Where the layers lie, how large they are, and how they show as a whole. */
export function PositionSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, edits, fields, node, nodes, isPlaced } = layers;
  const [hasDetails, setDetails] = useState(false);
  const size = edits('Resize layers', () => resizedLayers(editor.graph, nodes));
  const side = (name: keyof Size) => partOf(size, (length: number) => [name, length] as const);
  const radius = edits(
    'Round corners',
    () => (value: number) =>
      nodes.filter(supportsCornerRadius).map((each) => [each.id, setUniformCornerRadius(each, value)] as const),
  );
  const flip = (axis: 'horizontal' | 'vertical') =>
    act(() =>
      editor.flipNodes(
        nodes.map(({ id }) => id),
        axis,
      ),
    );

  return (
    <Section
      title={translate('Положение и размер')}
      actions={
        <IconButton
          label={translate('Дополнительные параметры')}
          active={hasDetails}
          aria-expanded={hasDetails}
          onClick={() => setDetails(!hasDetails)}
        >
          <SlidersHorizontalIcon />
        </IconButton>
      }
    >
      <div className={styles.pair}>
        <PropertyNumber label="X" disabled={isPlaced} value={node.x} edit={partOf(fields, (x) => ({ x }))} />
        <PropertyNumber label="Y" disabled={isPlaced} value={node.y} edit={partOf(fields, (y) => ({ y }))} />
        <PropertyNumber label={translate('Ширина')} value={node.width} min={0.1} max={100_000} edit={side('width')} />
        <PropertyNumber label={translate('Высота')} value={node.height} min={0.1} max={100_000} edit={side('height')} />
        {isPlaced && <SizingSelects layers={layers} />}
        <PropertyNumber
          label={translate('Поворот')}
          unit="°"
          value={node.rotation}
          min={-360}
          max={360}
          edit={partOf(fields, (rotation) => ({ rotation }))}
        />
        {supportsCornerRadius(node) && (
          <PropertyNumber
            label={translate('Скругление')}
            value={getUniformCornerRadius(node)}
            min={0}
            max={largestRadius(node)}
            edit={radius}
          />
        )}
      </div>
      <div className={styles.opacity}>
        <PropertyPercent
          label={translate('Непрозрачность %')}
          caption={translate('Непрозрачность')}
          value={node.opacity}
          edit={partOf(fields, (opacity) => ({ opacity }))}
        />
        <Button
          aria-label={translate('Отразить X')}
          title={labelWithShortcut('Отразить по горизонтали', 'Shift+H')}
          onClick={() => flip('horizontal')}
        >
          <FlipHorizontalIcon />
        </Button>
        <Button
          aria-label={translate('Отразить Y')}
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
