import { type ReactNode, useLayoutEffect } from 'react';
import { translate } from '#platform';
import { passFocusOn } from '#platform/ui';
import type { EditorPanel } from '../AnimationEditorState';
import { drawingBarOf } from '../canvas/tools/canvasTools';
import { useEditor } from '../useEditor';
import styles from './EditorWorkbench.module.css';
import { PanelHeading } from './PanelHeading';
import { type SidePanel, sidePanels } from './sidePanels';
import { TimelineSplitter } from './TimelineSplitter';
import { EditorTimeline } from './timeline/EditorTimeline';

interface EditorWorkbenchProps {
  /** All panels show at once, in places of their own. */
  isWide: boolean;
  transport: ReactNode;
}

/** Everything to work with around the canvas. The timeline stays while another panel has its room, so that it keeps its place. */
export function EditorWorkbench({ isWide, transport }: EditorWorkbenchProps) {
  const { activePanel, expanded, isDrawing } = useEditor((state) => ({
    activePanel: state.activePanel,
    expanded: state.expanded,
    isDrawing: drawingBarOf(state) !== undefined,
  }));
  const { store } = useEditor();
  // A panel that always shows isn't open: Escape would close it first, and nobody would see what it did.
  useLayoutEffect(() => {
    if (isWide && activePanel !== 'effects') store.setState({ activePanel: 'timeline' });
  }, [store, isWide, activePanel]);
  return (
    <section
      aria-label={translate('Монтаж анимации')}
      className={styles.workbench}
      data-panel={activePanel}
      data-drawing={isDrawing || undefined}
    >
      {isWide && <TimelineSplitter />}
      {!isDrawing && <div className={styles.transport}>{transport}</div>}
      {!isWide && !expanded && <PanelHeading />}
      {shownPanels(activePanel, isWide).map((name) => {
        const { Panel } = sidePanels[name];
        return (
          <div
            key={name}
            // From the properties, which give way to the effects, Tab leads into those.
            ref={name === 'effects' ? passFocusOn : undefined}
            className={name === 'layers' ? styles.project : styles.properties}
          >
            <Panel hasHeading={!isWide} />
          </div>
        );
      })}
      <div className={styles.timeline} hidden={!isWide && activePanel !== 'timeline'}>
        <EditorTimeline />
      </div>
    </section>
  );
}

/** A large window always has the layers on one side of the canvas, and on the other the chosen panel or the properties. */
function shownPanels(active: EditorPanel, isWide: boolean): SidePanel[] {
  if (isWide) return ['layers', active === 'timeline' || active === 'layers' ? 'properties' : active];
  return active === 'timeline' ? [] : [active];
}
