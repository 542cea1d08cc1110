/*
 * Lays out the editor: headers and bars on top, then the canvas, the workbench, the dock and the
 * sheets. The arrangement, the native chrome and the editor state choose which parts appear, and
 * the same facts go onto the root element as data attributes for the stylesheet. The root also
 * takes pointer presses in the capture phase, before the parts inside it, and dropped files that
 * nothing inside has handled.
 */
import { type ComponentType, type CSSProperties, type DragEvent, useEffect } from 'react';
import { isNativeShell, keepPageScale } from '#platform';
import { NativePlaybackAnchor, useDocumentTitle, useNearbyFocus } from '#platform/ui';
import { Stage } from '../canvas/stage/Stage';
import type { VariantEditorProps } from '../collaboration/SharedPanelProps';
import { SharedProject } from '../collaboration/SharedProject';
import { PlaybackToolbar } from '../playback/PlaybackToolbar';
import { EditorSheets } from '../sheets/EditorSheets';
import { FileChoosers } from '../sheets/FileChoosers';
import { useEditor } from '../useEditor';
import { useWorkspaceSettings } from '../workspace/useWorkspaceSettings';
import { CompositionBreadcrumb } from './CompositionBreadcrumb';
import { ConflictBar } from './ConflictBar';
import { useEditorChrome } from './chrome/useEditorChrome';
import { EditorDock } from './dock/EditorDock';
import styles from './EditorScreen.module.css';
import { EditorWorkbench } from './EditorWorkbench';
import { EditorHeader } from './header/EditorHeader';
import { NativeHeader } from './header/NativeHeader';
import { StepReport } from './StepReport';
import { useArrangement } from './useArrangement';
import { useIsTyping } from './useIsTyping';

/** The whole screen: the canvas, and around or below it everything to work with. */
export function EditorScreen({ VariantEditor }: { VariantEditor: ComponentType<VariantEditorProps> }) {
  const { document, imports, screen } = useEditor();
  // `shared` is reduced to a boolean here, as the screen only needs to know whether there is a
  // shared project.
  const { title, timelineHeight, expanded, isReadOnly, closing, isEmbedded, isShared } = useEditor((state) => ({
    title: state.project.title,
    timelineHeight: state.timelineHeight,
    expanded: state.expanded,
    isReadOnly: state.isReadOnly,
    closing: state.closing,
    isEmbedded: state.isEmbedded,
    isShared: state.shared !== null,
  }));
  useDocumentTitle(title);
  useNearbyFocus();
  // The arrow passes on what `keepPageScale` returns, so React can run it as the cleanup when the
  // screen goes.
  useEffect(() => keepPageScale(), []);
  const { layout } = useWorkspaceSettings();
  const arrangement = useArrangement();
  const isTyping = useIsTyping();
  // With native chrome the web header, toolbar and dock give way to `NativeHeader` and an anchor
  // that reports its frame through `setPlaybackFrame`.
  const { isNative, setPlaybackFrame } = useEditorChrome();
  const isWide = arrangement === 'wide';
  // The dialog around an embedded editor names it and has the way out, and a phone needs the room for the canvas.
  const hasHeader = isWide || !isEmbedded;
  // The check comes first because `acceptFiles` itself prevents the default: after it, each file
  // drop would look handled. A drop that a part inside has taken is thus not imported twice. While
  // something covers the screen, files are still kept from the browser but not imported.
  const takeFiles = (event: DragEvent) => {
    if (event.isDefaultPrevented()) return;
    acceptFiles(event);
    if (!screen.isCovered()) imports.importFiles([...event.dataTransfer.files]);
  };
  // A page has one main part.
  const Screen = isEmbedded ? 'div' : 'main';
  // React writes `false` into a data attribute as text, which a selector like `[data-expanded]`
  // would match; `undefined` leaves the attribute out. While closing, `inert` keeps the whole
  // screen from taking input.
  return (
    <Screen
      className={styles.screen}
      data-arrangement={arrangement}
      data-workspace-layout={layout}
      data-expanded={expanded || undefined}
      data-typing={isTyping || undefined}
      data-native-shell={(isNativeShell() && !isEmbedded) || undefined}
      data-native-chrome={isNative || undefined}
      data-readonly={isReadOnly || undefined}
      data-embedded={isEmbedded || undefined}
      data-collaborative={isShared || undefined}
      style={{ '--editor-timeline-height': `${timelineHeight}px` } as CSSProperties}
      inert={closing}
      aria-busy={closing}
      onPointerDownCapture={({ nativeEvent }) => document.handleEditorPointerDown(nativeEvent)}
      onDragOver={acceptFiles}
      onDrop={takeFiles}
    >
      <div className={styles.top}>
        {isNative ? <NativeHeader /> : hasHeader && <EditorHeader isWide={isWide} />}
        <SharedProject VariantEditor={VariantEditor} />
        <CompositionBreadcrumb />
        <ConflictBar />
      </div>
      <div className={styles.canvas}>
        <Stage />
      </div>
      <EditorWorkbench
        isWide={isWide}
        transport={isNative ? <NativePlaybackAnchor onFrame={setPlaybackFrame} /> : <PlaybackToolbar />}
      />
      {!isNative && (
        <div className={styles.dock}>
          <EditorDock isWide={isWide} />
        </div>
      )}
      <FileChoosers />
      <StepReport />
      <EditorSheets />
    </Screen>
  );
}

/** A file that misses the canvas comes in too, and is not opened in the editor's place. */
function acceptFiles(event: DragEvent): void {
  // Runs on dragover as well as on drop, since browsers only fire a drop where dragover was
  // prevented. Dragged text has no `Files` type and keeps the browser's own handling.
  if (event.dataTransfer.types.includes('Files')) event.preventDefault();
}
