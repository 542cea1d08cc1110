import type { UiKitDesignFile } from '#design/host';
import type { Author } from '../accounts/User';

/** Something that a user shows to everybody, as one viewer sees it. */
export interface Publication<Kind extends PublicationKind = PublicationKind> {
  id: string;
  /** Grows from one publication to the next. */
  number: number;
  kind: Kind;
  title: string;
  description: string;
  author: Author;
  /** Others see only what is approved. */
  status: PublicationStatus;
  /** Where the author's newer state stands, which waits beside the approved one; only its author is told. */
  correction: PublicationStatus | null;
  /** Whether the viewer saved it. */
  saved: boolean;
  /** Whether the viewer can take it out of the community: its author, and the owner of the shared project that it shows. */
  mayWithdraw: boolean;
  /** How many users saved it. */
  saves: number;
  /** The size of its content, unpacked. */
  byteLength: number;
  details: DetailsOf[Kind];
}

export type PublicationKind = keyof DetailsOf;

export type PublicationStatus = 'pending' | 'approved' | 'rejected';

/** What lists show of one kind besides. */
interface DetailsOf {
  work: WorkDetails;
  /** A plugin. */
  extension: PackageDetails;
  /** A pack of shapes and presets. */
  addon: PackageDetails;
  kit: KitDetails;
}

export interface WorkDetails {
  width: number;
  height: number;
  fps: number;
  /** Seconds. */
  duration: number;
  layerCount: number;
}

export interface KitDetails {
  componentCount: number;
  /** The .fig file that comes with it. */
  design?: UiKitDesignFile;
}

export interface PackageDetails {
  version: string;
  /** Telegram names. */
  creators: string[];
  /** Plugins have one. */
  agePolicy?: AgePolicy;
}

export interface AgePolicy {
  minimumAge: number;
  /** Whether somebody has looked at the content; until then it counts as 18+. */
  classified: boolean;
  /** The checksum of the published package: devices tell by it that a plugin changed. */
  sha256: string;
}

/** What an author hands in. */
export interface Submission<Kind extends PublicationKind> {
  kind: Kind;
  /** The author's own project or package behind it. Publishing the same one again replaces what was shown. */
  sourceId: string;
  title: string;
  description: string;
  details: DetailsOf[Kind];
  /** The project or package as JSON text. */
  content: string;
}
