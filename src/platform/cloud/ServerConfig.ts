export interface ServerConfig {
  emailLogin?: boolean;
  telegramConfigured?: boolean;
  telegramNative?: boolean;
  googleLogin?: boolean;
  appleLogin?: boolean;
  /** What this user publishes stays hidden from others until somebody approves it. */
  reviewsPublications?: boolean;
}
