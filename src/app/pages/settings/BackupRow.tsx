import { ArchiveIcon } from '@phosphor-icons/react/dist/csr/Archive';
import { translate, translateCount } from '#platform';
import { ListRow, Spinner, useAnswer } from '#platform/ui';
import { shownCloudDesigns } from '../../studio/designs/shownCloudDesigns';
import { useStudio } from '../../studio/useStudio';

/** Saves all works as files. Says how many there are, how far it is, and afterwards what is missing. */
export function BackupRow() {
  const { projects, rooms } = useStudio();
  const { account, backup, backupGaps, projectCount } = useStudio((state) => ({
    account: state.account,
    backup: state.backup,
    backupGaps: state.backupGaps,
    projectCount: state.projects.length,
  }));
  const cloudDesigns = useStudio(shownCloudDesigns);
  const { answer: designs = [] } = useAnswer(async () =>
    (await rooms.load('designLibrary')).listDesigns(account.scope),
  );
  const designCount = new Set([...designs, ...cloudDesigns].map(({ id }) => id)).size;
  // Projects from before the sign-in lie on the device as well, and aren't counted here.
  const counts = [translateCount(projectCount, account.user ? 'accountProjectsOnDevice' : 'projectsOnDevice')];
  if (designCount) counts.push(translateCount(designCount, 'designs'));
  return (
    <ListRow
      {...(backup ? { aside: <Spinner /> } : { mark: 'leads' })}
      icon={<ArchiveIcon />}
      note={backup?.total ? translate('{done} из {total}', backup) : backupGaps || counts.join(' · ')}
      onClick={projects.exportBackup}
    >
      {translate('Резервные копии')}
    </ListRow>
  );
}
