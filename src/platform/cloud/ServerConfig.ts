export interface ServerConfig {
  emailLogin?: boolean;
  telegramConfigured?: boolean;
  telegramNative?: boolean;
  googleLogin?: boolean;
  appleLogin?: boolean;
}
