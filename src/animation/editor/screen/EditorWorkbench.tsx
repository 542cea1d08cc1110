import type { ReactNode } from 'react';
import { translate } from '#app';
import { ProjectSidePanel } from '../panels/ProjectSidePanel';
import { PropertiesPanel } from '../panels/PropertiesPanel';
import { useEditor } from '../useEditor';
import styles from './EditorWorkbench.module.css';
import { EditorEffects } from './effects/EditorEffects';
import { PanelHeading } from './PanelHeading';
import { TimelineSplitter } from './TimelineSplitter';
import { EditorTimeline } from './timeline/EditorTimeline';

interface EditorWorkbenchProps {
  /** All panels show at once, in places of their own. */
  isWide: boolean;
  transport: ReactNode;
}

/** Everything to work with around the canvas. The timeline stays while another panel has its room, so that it keeps its place. */
export function EditorWorkbench({ isWide, transport }: EditorWorkbenchProps) {
  const { activePanel, expanded, isDrawing } = useEditor(({ activePanel, expanded, tool }) => ({
    activePanel,
    expanded,
    isDrawing: tool === 'pen' || tool === 'freehand',
  }));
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
      {(isWide || activePanel === 'layers') && (
        <div className={styles.project}>
          <ProjectSidePanel />
        </div>
      )}
      {activePanel === 'effects' && (
        <div className={styles.properties}>
          <EditorEffects hasHeading={!isWide} />
        </div>
      )}
      {(isWide ? activePanel !== 'effects' : activePanel === 'properties') && (
        <div className={styles.properties}>
          <PropertiesPanel />
        </div>
      )}
      <div className={styles.timeline} hidden={!isWide && activePanel !== 'timeline'}>
        <EditorTimeline />
      </div>
    </section>
  );
}
