/** Made from the assets folder when the page is built or served. */
declare module 'virtual:assets' {
  export const manifest: import('../assets').Manifest;
  /** Loads a prefab's module by its path. */
  export const prefabs: Record<string, () => Promise<{ default: unknown }>>;
  /** The contents of those JSON files that came with the script. */
  export const tables: Record<string, unknown>;
}

declare module 'virtual:first-files' {
  /** What the first scene shows, below the assets folder. */
  export const firstFiles: readonly import('../assets').PicturePage[];
}
