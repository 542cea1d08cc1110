/*
 * Lists the pages as buttons and turns the entry of the current one into a name field and a delete
 * button while its settings are open. Changes to the pages go through `shell.act`, while the open
 * settings and the deletion dialog are local state. Much of the rest looks after the focus:
 * elements that hold it vanish when settings close or a page is deleted, so it is moved on by
 * hand.
 */
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { isOnCanvas } from '#design/canvas';
import type { Editor } from '#design/editor';
import { isModalOpen, isNoControl, listen, translate } from '#platform';
import { IconButton } from '#platform/ui';
import { TypedText } from '../inspector/fields/TypedText';
import type { DesignShell } from '../shell/createDesignShell';
import { PageDeletion } from './PageDeletion';
import styles from './PageList.module.css';

/** The pages of the design. The one that shows can be renamed and deleted. */
export function PageList({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  /** The page whose settings are open. */
  const [settings, setSettings] = useState<string>();
  // The dialog is drawn within the entry of the current page, so it is about that page alone.
  const [isDeleting, setDeleting] = useState(false);
  // Follows the current page from entry to entry; its parent is the whole list.
  const current = useRef<HTMLLIElement>(null);
  /** The button that the keyboard opened them with, or a new page. */
  const opener = useRef<HTMLButtonElement>(null);
  const pages = editor.getPages();
  const { currentPageId } = editor.state;
  // An id is compared, not a flag, so the settings also close when another page comes to show by
  // some other way than this list.
  const hasSettings = settings === currentPageId;

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when another page shows, or its settings, which are wider
  useEffect(() => {
    current.current?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [currentPageId, hasSettings]);

  // Runs both when the name field ends and on Escape. The focus is looked at first, while the
  // field still exists; once the state has changed it would be gone. After a press of the mouse
  // there is no opener, and the focus isn't moved.
  function closeSettings(): void {
    const { activeElement } = document;
    // Whoever has gone on to the canvas or another page stays there.
    if (isNoControl(activeElement) || current.current?.contains(activeElement)) opener.current?.focus();
    // Forgotten after one use, so that a later closing doesn't send the focus to a button from
    // before.
    opener.current = null;
    setSettings(undefined);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: it closes them alike in every state
  useEffect(() => {
    // The document is listened to only while settings are open, and the returned cleanup ends
    // that.
    if (!hasSettings) return;
    return listen(document, {
      keydown(event) {
        // The parent is the whole list, so Escape also works from the buttons of other pages, but
        // not from elsewhere in the editor.
        const isHere = isOnCanvas(event.target) || current.current?.parentElement?.contains(event.target as Node);
        // Escape is left alone when somebody has handled it already, or when an open dialog should
        // get it.
        if (event.key !== 'Escape' || event.defaultPrevented || isModalOpen() || !isHere) return;
        event.preventDefault();
        closeSettings();
      },
    });
  }, [hasSettings]);

  // Called by the dialog, or directly for a page without layers. The dialog has to be gone before
  // the focus moves, hence the synchronous render.
  function deletePage(): void {
    flushSync(() => setDeleting(false));
    // It would go with the page.
    const neighbour = current.current?.previousElementSibling ?? current.current?.nextElementSibling;
    // The page before takes the focus, or for the first page the one after. With at least two
    // pages that is never the entry for a new page, and the first button in it is the name.
    neighbour?.querySelector('button')?.focus();
    shell.act(() => editor.deletePage(currentPageId));
  }

  return (
    <ul aria-label={translate('Страница')} className={styles.pages}>
      {pages.map(({ id, name, childIds }) => {
        const isCurrent = id === currentPageId;
        return (
          <li key={id} ref={isCurrent ? current : undefined} data-current={isCurrent || undefined}>
            {isCurrent && hasSettings ? (
              <>
                <TypedText
                  label={translate('Название страницы')}
                  caption=""
                  isNew
                  value={name}
                  onChange={(text) => shell.act(() => editor.renamePage(id, text))}
                  onEnd={closeSettings}
                />
                <IconButton
                  label={translate('Удалить страницу')}
                  disabled={pages.length < 2}
                  onClick={() => (childIds.length ? setDeleting(true) : deletePage())}
                >
                  <TrashIcon />
                </IconButton>
              </>
            ) : (
              <button
                type="button"
                aria-current={isCurrent ? 'page' : undefined}
                className={styles.page}
                onClick={() => {
                  // Comes before the switch, and also on both clicks of a double click, after
                  // which `onDoubleClick` opens the settings.
                  setSettings(undefined);
                  shell.act(() => editor.switchPage(id));
                }}
                onDoubleClick={() => setSettings(id)}
              >
                {name}
              </button>
            )}
            {isCurrent && (
              <IconButton
                label={translate('Настройки страницы')}
                aria-expanded={hasSettings}
                active={hasSettings}
                onClick={({ detail, currentTarget }) => {
                  // `detail` counts the clicks of a mouse and is 0 for a press of the keyboard.
                  // Only then is the button remembered, to get the focus back.
                  opener.current = detail ? null : currentTarget;
                  setSettings(hasSettings ? undefined : id);
                }}
              >
                <SlidersHorizontalIcon />
              </IconButton>
            )}
            {isCurrent && isDeleting && (
              <PageDeletion name={name} onDelete={deletePage} onClose={() => setDeleting(false)} />
            )}
          </li>
        );
      })}
      <li>
        <button
          type="button"
          className={styles.page}
          onClick={({ detail, currentTarget }) =>
            shell.act(() => {
              // Numbered by how many pages there are: beside a single page the new one is
              // "Страница 2".
              const id = editor.addPage(`${translate('Страница')} ${pages.length + 1}`);
              opener.current = detail ? null : currentTarget;
              // Settings show for the current page only, so the name field appears at once because
              // `addPage` also switches to the new page.
              setSettings(id);
            })
          }
        >
          <PlusIcon />
          {translate('Новая страница')}
        </button>
      </li>
    </ul>
  );
}
