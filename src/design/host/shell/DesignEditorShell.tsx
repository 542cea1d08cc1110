/*
 * Builds one shell from the host it is given and lays out the screen of a design around it. The
 * editor, the title and the state of opening and saving come from the shell's store, while what
 * matters only on this screen, such as which panel is open, is local state. Effects start the
 * shell, pass it the host's document and tell it when the panels are in place. A few flags worked
 * out at each render then decide which parts are mounted and which can be pressed.
 */
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { type DragEvent, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { keepPageScale, listen, translate } from '#platform';
import {
  Button,
  CommandPalette,
  Details,
  ErrorLine,
  FileDropArea,
  PageTitle,
  useDocumentTitle,
  useNearbyFocus,
} from '#platform/ui';
import { DesignContextMenu } from '../commands/DesignContextMenu';
import { followDesignKeys } from '../commands/followDesignKeys';
import { listDesignCommands } from '../commands/listDesignCommands';
import { PropertiesPanel } from '../inspector/PropertiesPanel';
import { LayerRenaming } from '../layers/LayerRenaming';
import { LayersPanel } from '../layers/LayersPanel';
import { BoardStatus } from './BoardStatus';
import { createDesignShell } from './createDesignShell';
import { DesignBoard } from './DesignBoard';
import styles from './DesignEditorShell.module.css';
import { DesignHeader } from './DesignHeader';
import type { DesignShellHost } from './DesignShellState';
import { DesignToolbar } from './DesignToolbar';
import { DrawingHint } from './DrawingHint';
import { EmptyPage } from './EmptyPage';
import { HistoryControls } from './HistoryControls';
import { OpeningPicture } from './OpeningPicture';
import { StepReport } from './StepReport';
import { useEditorRefresh } from './useEditorRefresh';
import { useSheetOverBoard } from './useSheetOverBoard';
import { ViewControls } from './ViewControls';

/** The editor of one design. Another design or account needs a new one. */
export function DesignEditorShell(host: DesignShellHost) {
  // The function form makes the shell once and keeps it while this component is mounted. A later
  // `host` isn't handed to it: only what the effects and the markup below read from `host`, such
  // as its document or conflict, follows new props.
  const [shell] = useState(() => createDesignShell(host));
  // With no selector, each change of the store renders this whole component again.
  const { editor, openings, title, isOpening, isBusy, failure, reason, warnings, palette, isRenaming, menu } = useStore(
    shell.store,
  );
  // One value for both panels, so that opening one closes the other; undefined means that neither
  // is open.
  const [openPanel, setOpenPanel] = useState<'layers' | 'properties'>();
  // Begins as true, so that the message about the graphics card can't appear before the board has
  // reported through `onShow`.
  const [isShown, setShown] = useState(true);
  // Kept here rather than in the panel, because the button that opens the panel reads it and sets
  // it back.
  const [showsVariables, setShowsVariables] = useState(false);
  const chooser = useRef<HTMLInputElement>(null);
  // Keeps the same identity between renders. The step-back effect depends on it, and would
  // otherwise take its listener off and put it on again at each render while a panel is open.
  const closePanel = useCallback(() => setOpenPanel(undefined), []);
  // What `start` returns is handed to React as the cleanup. Effects run in the order they are
  // written, so on mounting this comes before `follow`.
  useEffect(() => shell.start(), [shell]);
  // Runs on mounting too, and again whenever the host passes another document object, even one for
  // the same design.
  useEffect(() => shell.follow(host.document), [shell, host.document]);
  // A layout effect, because it runs once the panels are in the page but before the browser paints
  // them. While the design opens, the panels aren't mounted and there is nothing to tell.
  useLayoutEffect(() => {
    if (!isOpening) shell.showsPanels();
  }, [shell, isOpening]);
  useEffect(() => followDesignKeys(shell), [shell]);
  useEffect(() => {
    // Without an open panel there is no listener, so the step back stays free for others to
    // handle.
    if (!openPanel) return;
    return listen(window, {
      'frestovane-step-back'(event) {
        // Marks the step as used up: it closes the panel and should do nothing else.
        event.preventDefault();
        closePanel();
      },
    });
  }, [openPanel, closePanel]);
  useDocumentTitle(title);
  useNearbyFocus();
  useEffect(() => keepPageScale(), []);
  // The flags below read `editor.state` directly, so they are only as fresh as the last render of
  // this component.
  useEditorRefresh(editor);
  useSheetOverBoard(shell, editor, openPanel !== undefined);
  // False without an editor, during opening and during an action that all else waits for. The
  // header's controls and dropping files on the board depend on it.
  const isIdle = editor !== null && !isOpening && !isBusy;
  // Looks at the current page only, not at the whole design. A page with 3 children gives `!3`, so
  // false; without an editor the length is undefined, and the page counts as empty.
  const isEmpty = !editor?.getChildren(editor.state.currentPageId).length;
  // Where the hint to begin with a frame stood, a click of the pen would press its button.
  const isDrawing = editor && (editor.state.penState || ['PEN', 'PENCIL'].includes(editor.state.activeTool));

  return (
    <section
      aria-label={translate('Редактор дизайна')}
      data-design-editor
      className={styles.shell}
      // A file dropped beside the canvas would take the place of the studio.
      onDragOver={keepPage}
      onDrop={keepPage}
    >
      <PageTitle className="unseen">{translate('Редактор дизайна')}</PageTitle>
      <DesignHeader shell={shell} isIdle={isIdle} isEmpty={isEmpty} onChooseFiles={() => chooser.current?.click()} />
      <input
        ref={chooser}
        type="file"
        hidden
        multiple
        accept=".svg,.png,.jpg,.jpeg,.webp,image/png,image/jpeg,image/webp,image/svg+xml"
        aria-label={translate('Добавить изображение / SVG')}
        onChange={({ target }) => {
          // Copied into an array before the value is cleared, since clearing the input also
          // empties its selection. No list at all becomes an empty array.
          const files = [...(target.files ?? [])];
          // The same file may be chosen again.
          target.value = '';
          shell.importFiles(files);
        }}
      />
      {failure && (
        <div className={styles.failure}>
          <ErrorLine text={[failure, reason].map((text) => translate(text)).join(' ')} />
          <Button disabled={isBusy} onClick={isOpening ? shell.retryOpening : shell.save}>
            {translate(isOpening ? 'Повторить' : 'Повторить сохранение')}
          </Button>
          {!isOpening && (
            <Button kind="quiet" disabled={isBusy} onClick={shell.exportFile}>
              {translate('Экспорт .fig')}
            </Button>
          )}
        </div>
      )}
      {host.conflict && !failure && (
        <div className={styles.failure}>
          <ErrorLine text={translate(host.conflict)} />
          <Button disabled={!isIdle} onClick={shell.goOnAsCopy}>
            {translate('Создать копию')}
          </Button>
        </div>
      )}
      {warnings.length > 0 && (
        <Details
          className={styles.warnings}
          title={`${translate('Особенности импортированного файла')} · ${warnings.length}`}
        >
          <ul>
            {warnings.map((warning) => (
              <li key={warning}>{translate(warning)}</li>
            ))}
          </ul>
        </Details>
      )}
      <div className={styles.room}>
        {/* Before the canvas shows, what is pressed there would do nothing. */}
        {editor && !isOpening && (
          <LayersPanel shell={shell} editor={editor} isOpen={openPanel === 'layers'} onClose={closePanel} />
        )}
        <FileDropArea
          className={styles.board}
          hint={translate('Отпустите SVG, PNG, JPEG или WebP здесь')}
          isEnabled={isIdle}
          onRefuse={shell.refuseFiles}
          onDrop={(files, { clientX, clientY, currentTarget }) => {
            // The pointer is measured from the corner of the window, but the canvas conversion
            // needs it from the corner of the board. With the board at left 240 and top 56, a drop
            // at 300, 100 becomes 60, 44.
            const { left, top } = currentTarget.getBoundingClientRect();
            // Without an editor the place is undefined, and the files are passed on without one.
            shell.dropFiles(files, editor?.screenToCanvas(clientX - left, clientY - top));
          }}
        >
          {editor && <DesignBoard key={openings} shell={shell} editor={editor} onShow={setShown} />}
          {isOpening && !failure && host.scope !== undefined && (
            <OpeningPicture id={host.document.id} scope={host.scope} place={shell.formerPlace()} />
          )}
          {((isOpening && !failure) || isBusy) && (
            <BoardStatus isOpening={isOpening} isCovered={openPanel !== undefined} />
          )}
          {editor && !isOpening && !isShown && (
            <p role="status" className={styles.opening}>
              {translate('Холст пуст, пока видеокарта недоступна. Он вернётся сам, дизайн цел.')}
            </p>
          )}
          {editor && !isOpening && (
            <>
              {isEmpty && isShown && !isDrawing && (
                <EmptyPage
                  color={editor.state.pageColor}
                  isCovered={openPanel !== undefined}
                  disabled={isBusy}
                  onCreate={shell.createFrame}
                />
              )}
              <HistoryControls shell={shell} editor={editor} className={styles.history} />
              <StepReport editor={editor} />
              {(!isEmpty || isDrawing) && <DrawingHint shell={shell} editor={editor} />}
              <DesignToolbar shell={shell} editor={editor} />
              <ViewControls shell={shell} editor={editor} />
            </>
          )}
        </FileDropArea>
        {editor && !isOpening && (
          <PropertiesPanel
            shell={shell}
            editor={editor}
            isOpen={openPanel === 'properties'}
            onClose={closePanel}
            showsVariables={showsVariables}
            onShowVariables={setShowsVariables}
          />
        )}
      </div>
      {editor && (
        <nav aria-label={translate('Панели дизайна')} data-floating className={styles.panels}>
          <button
            type="button"
            aria-pressed={openPanel === 'layers'}
            onClick={() => setOpenPanel(openPanel === 'layers' ? undefined : 'layers')}
          >
            <StackIcon size={20} />
            {translate('Слои')}
            {editor.state.selectedIds.size > 0 && ` · ${editor.state.selectedIds.size}`}
          </button>
          <button
            type="button"
            aria-pressed={openPanel === 'properties'}
            onClick={() => {
              // Closes the panel only if it already shows the properties. If it shows the
              // variables, the press keeps it open and turns it to the properties; if it is closed
              // or the layers are open, the press opens it.
              setOpenPanel(openPanel === 'properties' && !showsVariables ? undefined : 'properties');
              // Done in each case, so the panel next opens on the properties. The line above still
              // sees the value from this render, so the order of the two doesn't matter.
              setShowsVariables(false);
            }}
          >
            <SlidersHorizontalIcon size={20} />
            {translate('Свойства')}
          </button>
        </nav>
      )}
      {editor && isRenaming && (
        <LayerRenaming editor={editor} act={shell.act} onClose={() => shell.showRenaming(false)} />
      )}
      {editor && menu && <DesignContextMenu shell={shell} editor={editor} position={menu} />}
      <CommandPalette
        open={palette !== null}
        mode={palette ?? 'commands'}
        commands={palette ? listDesignCommands(shell) : []}
        onClose={shell.closePalette}
      />
    </section>
  );
}

/**
 * Cancels the browser's own handling of dragged files, both while they hover and when they drop:
 * without the first, the drop wouldn't be delivered to the page. It goes by `types`, because the
 * files themselves can't be read during the drag. Dragged text and the like keep their usual
 * behaviour.
 */
function keepPage(event: DragEvent): void {
  if (event.dataTransfer.types.includes('Files')) event.preventDefault();
}
