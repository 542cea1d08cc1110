export interface ServerConfig {
  emailLogin?: boolean;
  telegramConfigured?: boolean;
  telegramNative?: boolean;
  googleLogin?: boolean;
  appleLogin?: boolean;
  /** Publications stay hidden from others until somebody approves them. */
  reviewsPublications?: boolean;
}
