import { type AnimationProject, heldInRanges, withKeysInOrder } from '#animation/document';
import type { DesignDocument } from '#design/host';

/** A work as a file that any studio can open. */
export interface WorkFile {
  title: string;
  ending: '.vux.json' | '.fig';
  content: Blob;
}

export function projectFile(project: AnimationProject): WorkFile {
  const content = new Blob([JSON.stringify(contentOf(project))], { type: 'application/json' });
  // Nobody has checked the titles of records on a device.
  return { title: String(project.title), ending: '.vux.json', content };
}

/** What nobody can show is saved as it is: for some it is the only way to whatever is left, and it may yet be mended. */
function contentOf(project: AnimationProject): AnimationProject {
  try {
    return withKeysInOrder(heldInRanges(project));
  } catch (failure) {
    console.warn('A project goes into its file unchecked:', failure);
    return project;
  }
}

export function designFile({ title, bytes }: DesignDocument): WorkFile {
  return { title, ending: '.fig', content: new Blob([bytes.slice()], { type: 'application/octet-stream' }) };
}
