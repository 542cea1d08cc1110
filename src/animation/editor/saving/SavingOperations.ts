export interface SavingOperations {
  /** Shows what went wrong, and nothing on success. */
  saveNow(): Promise<void>;
  /** One step back: closes a panel, leaves a drawing tool, or closes the editor. */
  goBack(): void;
  /** Saves on the device and leaves. When that fails, the editor stays open and says so. */
  closeEditor(): Promise<void>;
}
