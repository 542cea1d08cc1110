import { SignOutIcon } from '@phosphor-icons/react/dist/csr/SignOut';
import { translate } from '#platform';
import { WayBack } from '#platform/ui';
import { BoardStatus } from './BoardStatus';
import editor from './DesignEditorShell.module.css';
import header from './DesignHeader.module.css';
import { OpeningPicture } from './OpeningPicture';
import { placesLeft } from './placesLeft';

interface ComingDesignProps {
  /** A new one has none yet. */
  id?: string;
  /**
   * Together with `id` it tells OpeningPicture whose picture to show.
   */
  scope: string;
  title: string;
  onClose(): void;
}

/** Stands where the editor will be, from the moment in which somebody opens a design. */
export function ComingDesign({ id, scope, title, onClose }: ComingDesignProps) {
  return (
    <section aria-label={translate('Редактор дизайна')} aria-busy="true" data-design-editor className={editor.shell}>
      <header className={header.header}>
        <WayBack label={translate('Назад к дизайнам')} onClick={onClose}>
          <SignOutIcon className={header.back} />
        </WayBack>
        <input disabled aria-label={translate('Название дизайна')} className={header.title} value={title} />
      </header>
      <div className={editor.room}>
        <div className={editor.board}>
          {id && <OpeningPicture id={id} scope={scope} place={placesLeft.get(id)} />}
          <BoardStatus isOpening />
        </div>
      </div>
    </section>
  );
}
