/*
 * Draws the chain of compositions from the main one to the edited one, and stays away while the
 * main one is edited. The editor state's `compositionPath` gives the ids, the project gives their
 * titles, and a `null` id stands for the main composition. Every way back goes through
 * `document.openComposition`, whose change to the state then redraws the trail.
 */
import { ArrowElbowLeftUpIcon } from '@phosphor-icons/react/dist/csr/ArrowElbowLeftUp';
import { useLayoutEffect, useRef } from 'react';
import { compositionAsProject } from '#animation/document';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { useEditor } from '../useEditor';
import styles from './CompositionBreadcrumb.module.css';

/** The way from the main composition into the one that is edited. */
export function CompositionBreadcrumb() {
  const { document, screen } = useEditor();
  const path = useEditor(({ compositionPath }) => compositionPath);
  const names = useEditor(({ compositionPath, project }) =>
    compositionPath.map((id) => compositionAsProject(project, id).title),
  );
  // A path of `[null, 'a']` becomes the translated main name followed by the title of `a`; the
  // title looked up for `null` is dropped.
  const entered = path.map((id, index) => ({ id, name: id === null ? translate('Main composition') : names[index] }));
  const trail = useRef<HTMLElement>(null);
  // The edited composition and its parent matter most. Some browsers answer with a promise, which React would call.
  useLayoutEffect(() => void trail.current?.scrollTo({ left: trail.current.scrollWidth }));
  // Has to stand after the hooks, since React needs the same ones in each render.
  if (entered.length < 2) return null;
  // With `[null, 'a', 'b']` the arrow opens `a`, the last entry but one.
  return (
    <div className={styles.bar}>
      <nav ref={trail} aria-label={translate('Путь композиции')} className={styles.path}>
        {entered.map(({ id, name }, index) => (
          <span key={id}>
            {index > 0 && ' / '}
            {index < entered.length - 1 ? (
              <button type="button" onClick={() => document.openComposition(id, true)}>
                {name}
              </button>
            ) : (
              <span aria-current="page">{name}</span>
            )}
          </span>
        ))}
      </nav>
      <IconButton
        label={translate('Назад к родительской композиции')}
        onClick={() => document.openComposition(entered.at(-2)?.id ?? null, true)}
      >
        <ArrowElbowLeftUpIcon />
      </IconButton>
      <Button kind="quiet" onClick={() => screen.openSheet('compositionLibrary')}>
        {translate('Композиции')}
      </Button>
    </div>
  );
}
