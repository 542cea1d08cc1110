import type { ReactNode } from 'react';
import { translate } from '#app';
import { ProjectSidePanel } from '../panels/ProjectSidePanel';
import { PropertiesPanel } from '../panels/PropertiesPanel';
import { useEditor } from '../useEditor';
import { EditorEffects } from './EditorEffects';
import styles from './EditorWorkbench.module.css';
import { openPanelOf } from './openPanelOf';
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
  const openPanel = useEditor(openPanelOf);
  const { expanded, isDrawing } = useEditor(({ expanded, tool }) => ({
    expanded,
    isDrawing: tool === 'pen' || tool === 'freehand',
  }));
  return (
    <section
      aria-label={translate('Монтаж анимации')}
      className={styles.workbench}
      data-panel={openPanel}
      data-drawing={isDrawing || undefined}
    >
      {isWide && <TimelineSplitter />}
      {!isDrawing && <div className={styles.transport}>{transport}</div>}
      {!isWide && !expanded && <PanelHeading />}
      {(isWide || openPanel === 'layers') && (
        <div className={styles.project}>
          <ProjectSidePanel />
        </div>
      )}
      {openPanel === 'effects' && (
        <div className={styles.properties}>
          <EditorEffects />
        </div>
      )}
      {(isWide ? openPanel !== 'effects' : openPanel === 'properties') && (
        <div className={styles.properties}>
          <PropertiesPanel />
        </div>
      )}
      <div className={styles.timeline} hidden={!isWide && openPanel !== 'timeline'}>
        <EditorTimeline />
      </div>
    </section>
  );
}
