import { translate } from '#platform';
import { classNames, GlyphIcon, WayBack } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { Loading } from '../Loading';
import editor from './ComingEditor.module.css';
import styles from './ComingWork.module.css';

/** Stands in place of the pages until the project or design is there again that a reload left open. */
export function ComingWork() {
  const { pages } = useStudio();
  return (
    <main className={classNames(editor.screen, styles.cover)} aria-busy="true">
      <header className={editor.header}>
        <WayBack label={translate('Назад')} onClick={pages.leaveReopening}>
          <GlyphIcon name="logout" size={20} className={editor.back} />
        </WayBack>
      </header>
      <Loading />
    </main>
  );
}
