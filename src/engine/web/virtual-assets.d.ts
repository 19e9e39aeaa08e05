/** Made from the assets folder when the page is built or served. */
declare module 'virtual:assets' {
  export const manifest: import('../assets').Manifest;
  /** Loads a prefab's module by its path. */
  export const prefabs: Record<string, () => Promise<{ default: unknown }>>;
}
