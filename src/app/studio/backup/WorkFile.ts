import { type AnimationProject, heldInRanges } from '#animation/document';
import type { DesignDocument } from '#design/host';

/** A work as a file that any studio can open. */
export interface WorkFile {
  title: string;
  ending: '.vux.json' | '.fig';
  content: Blob;
}

export function projectFile(project: AnimationProject): WorkFile {
  const content = new Blob([JSON.stringify(heldInRanges(project))], { type: 'application/json' });
  return { title: project.title, ending: '.vux.json', content };
}

export function designFile({ title, bytes }: DesignDocument): WorkFile {
  return { title, ending: '.fig', content: new Blob([bytes.slice()], { type: 'application/octet-stream' }) };
}
