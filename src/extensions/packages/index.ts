import './texts';

export type { PackageKind } from './PackageKind';
