/** What lists say about a project. Its content is read when somebody wants to see it. */
export interface ProjectSummary {
  readonly id: string;
  readonly title: string;
  readonly updatedAt: string;
  /** Seconds. */
  readonly duration: number;
  readonly layerCount: number;
}
