import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { DiamondsFourIcon } from '@phosphor-icons/react/dist/csr/DiamondsFour';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { type KeyboardEvent, useEffect, useRef } from 'react';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { EasingCurveEditor } from '../curves/EasingCurveEditor';
import { PlotTool } from '../curves/PlotLayout';
import type { GraphOwner } from './GraphState';
import { GraphValues } from './GraphValues';
import styles from './KeyframeGraphEditor.module.css';
import { useGraphEditor } from './useGraphEditor';

interface KeyframeGraphEditorProps {
  /** The same one for as long as the editor is there. */
  owner: GraphOwner;
  /** What the values belong to, in the current language. */
  label: string;
  /** Stands behind shown values, which are `scale` times the stored ones. */
  unit?: string;
  scale?: number;
  onClose?(): void;
}

/** The graph of one track, in two views: the curve between two keys, and all keys with their values over time. */
export function KeyframeGraphEditor({ owner, label, unit = '', scale = 1, onClose }: KeyframeGraphEditorProps) {
  const { graph, shown, state, scene } = useGraphEditor(owner);
  const [start, end] = scene.keys.slice(scene.segment < 0 ? scene.keys.length : scene.segment);
  const isBusy = state.edit !== null;

  /** Deletes and moves nothing but keys of the graph: with none selected, the layer must not go instead. */
  function pressKey(event: KeyboardEvent) {
    // With Command they are the editor's, or a Mac's browser leaves the page.
    if (event.key.startsWith('Arrow') && !event.metaKey) event.stopPropagation();
    if (!['Escape', 'Delete', 'Backspace'].includes(event.key)) return;
    event.preventDefault();
    event.stopPropagation();
    if (event.key === 'Escape' && !graph.cancelGestures()) onClose?.();
  }

  // The button that opened the graph, or changed its view, is gone; without the focus Escape would go to somebody else.
  const section = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another view is a new occasion
  useEffect(() => {
    if (!section.current?.contains(document.activeElement)) section.current?.focus({ preventScroll: true });
  }, [state.view]);

  return (
    <section
      ref={section}
      aria-label={translate('График ключевых кадров')}
      className={styles.graph}
      data-edits="graph"
      data-own-keys
      tabIndex={-1} // a press anywhere on the graph lets it have Escape
      onKeyDown={pressKey}
    >
      <header className={styles.head}>
        <IconButton
          label={translate('Предыдущий сегмент графика')}
          disabled={isBusy || scene.segment < 1}
          onClick={() => graph.stepSegment(-1)}
        >
          <CaretLeftIcon />
        </IconButton>
        <h3 className={styles.title}>
          {label || translate('График')}{' '}
          <small>
            {end ? `${start.time.toFixed(3)}–${end.time.toFixed(3)} ${translate('с')}` : translate('Кривая движения')}
          </small>
        </h3>
        <IconButton
          label={translate('Следующий сегмент графика')}
          disabled={isBusy || scene.segment < 0 || scene.segment > scene.keys.length - 3}
          onClick={() => graph.stepSegment(1)}
        >
          <CaretRightIcon />
        </IconButton>
        {onClose && (
          <IconButton
            label={translate('Закрыть график')}
            className={styles.close}
            onClick={() => {
              graph.cancelGestures();
              onClose();
            }}
          >
            <XIcon />
          </IconButton>
        )}
      </header>
      {state.view === 'values' ? (
        <GraphValues
          graph={graph}
          shown={shown}
          state={state}
          scene={scene}
          unit={unit}
          scale={scale}
          time={owner.time}
        />
      ) : end ? (
        <>
          <EasingCurveEditor
            expanded
            start={start}
            end={end}
            disabled={shown.disabled}
            onChange={graph.edits.curveSegment}
            onApplyAll={graph.edits.curveAll}
            action={
              <PlotTool
                label={translate('Ключи')}
                name={translate('Значения ключей')}
                icon={<DiamondsFourIcon size={16} />}
                disabled={isBusy}
                onClick={() => graph.showView('values')}
              />
            }
          />
          <p className={styles.help}>
            {translate('Тяните ручки, чтобы менять угол и плавность. Сами ключи остаются на месте.')}
          </p>
        </>
      ) : (
        <div className={styles.empty}>
          <p>{translate('Добавьте два ключа на таймлайне, чтобы настроить плавность движения между ними.')}</p>
          <Button onClick={() => graph.showView('values')}>{translate('Значения ключей')}</Button>
        </div>
      )}
    </section>
  );
}
