/*
 * Hands the chosen file to AepImportSheet and its result to the studio's imports. The key joins
 * epoch, file name and modification time, so a different file gets a fresh sheet.
 */
import type { Overlays } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { RoomDialog } from './RoomDialog';

/** Reads a file from After Effects. */
export function AfterEffectsDialog({ about: { file, context } }: { about: Overlays['aepImport'] }) {
  const { pages, imports } = useStudio();
  return (
    <RoomDialog room="formatScreens">
      {({ AepImportSheet }) => (
        <AepImportSheet
          key={`${context.epoch}:${file.name}:${file.lastModified}`}
          file={file}
          onClose={() => pages.closeOverlay('aepImport')}
          onImport={imports.importAfterEffects}
        />
      )}
    </RoomDialog>
  );
}
