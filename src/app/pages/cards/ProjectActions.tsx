/*
 * Shows a project's options button and, while it is open, the menu with what can be done to the
 * project. Which menu is open is kept in the shared studio state as a single project id, not in
 * this component, so code outside it, such as the card's context menu, can open the same menu.
 * Each item hands the project summary to one of the `cards` actions.
 */
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { DotsThreeIcon } from '@phosphor-icons/react/dist/csr/DotsThree';
import { FileArrowDownIcon } from '@phosphor-icons/react/dist/csr/FileArrowDown';
import { ShareNetworkIcon } from '@phosphor-icons/react/dist/csr/ShareNetwork';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { UsersThreeIcon } from '@phosphor-icons/react/dist/csr/UsersThree';
import { translate } from '#platform';
import { IconButton, Menu, MenuItem } from '#platform/ui';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import { useStudio } from '../../studio/useStudio';
import styles from './ProjectActions.module.css';

/** The options button of a project with its menu. One such menu is open at a time. */
export function ProjectActions({ project }: { project: LocalProjectSummary }) {
  const { cards } = useStudio();
  // With the id of project B in the state, B's button is expanded and A's is not; changing the id
  // moves the menu from one card to the other.
  const isOpen = useStudio(({ openProjectMenu }) => openProjectMenu === project.id);
  // Serves both the button and the menu's `onClose`. The menu is mounted only while it is open, so
  // a toggle from there means closing.
  const toggle = () => cards.toggleMenu(project);
  // A list has one such button for each card, so the spoken label adds the project's title to tell
  // them apart.
  return (
    <>
      <IconButton
        label={translate('Действия')}
        className={styles.options}
        aria-label={translate('Действия: ') + project.title}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={toggle}
      >
        <DotsThreeIcon weight="bold" />
      </IconButton>
      {isOpen && (
        <Menu label={translate('Действия')} className={`dropdown ${styles.menu}`} onClose={toggle}>
          <MenuItem icon={<CopyIcon />} onClick={() => cards.makeCopy(project)}>
            {translate('Создать копию')}
          </MenuItem>
          <MenuItem icon={<ShareNetworkIcon />} onClick={() => cards.publish(project)}>
            {translate('Опубликовать шаблон')}
          </MenuItem>
          <MenuItem icon={<UsersThreeIcon />} onClick={() => cards.makeCollaborative(project)}>
            {translate('Сделать совместным')}
          </MenuItem>
          <MenuItem icon={<FileArrowDownIcon />} onClick={() => cards.saveFile(project)}>
            {translate('Файл проекта')}
          </MenuItem>
          <MenuItem dangerous icon={<TrashIcon />} onClick={() => cards.askToDelete(project)}>
            {translate('Удалить')}
          </MenuItem>
        </Menu>
      )}
    </>
  );
}
