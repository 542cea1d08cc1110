import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useState } from 'react';
import type { Editor } from '#design/editor';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { TypedText } from '../inspector/fields/TypedText';
import type { DesignShell } from '../shell/createDesignShell';
import { PageDeletion } from './PageDeletion';
import styles from './PageList.module.css';

/** The pages of the design. The one that shows can be renamed and deleted. */
export function PageList({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  const [hasSettings, setSettings] = useState(false);
  const [isDeleting, setDeleting] = useState(false);
  const pages = editor.getPages();
  const { currentPageId } = editor.state;

  function deletePage(): void {
    setDeleting(false);
    setSettings(false);
    shell.act(() => editor.deletePage(currentPageId));
  }

  return (
    <ul aria-label={translate('Страница')} className={styles.pages}>
      {pages.map(({ id, name, childIds }) => {
        const isCurrent = id === currentPageId;
        return (
          <li key={id} data-current={isCurrent || undefined}>
            {isCurrent && hasSettings ? (
              <>
                <TypedText
                  label={translate('Название страницы')}
                  caption=""
                  value={name}
                  onChange={(text) => shell.act(() => editor.renamePage(id, text))}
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
                onClick={() => shell.act(() => editor.switchPage(id))}
              >
                {name}
              </button>
            )}
            {isCurrent && (
              <IconButton
                label={translate('Настройки страницы')}
                aria-expanded={hasSettings}
                active={hasSettings}
                onClick={() => setSettings(!hasSettings)}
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
          onClick={() => shell.act(() => editor.addPage(`${translate('Страница')} ${pages.length + 1}`))}
        >
          <PlusIcon size={16} />
          {translate('Новая страница')}
        </button>
      </li>
    </ul>
  );
}
