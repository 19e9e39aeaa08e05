import { clock } from '@/base/clock';
import { AnswerQueue, type Loaded } from './AnswerQueue';
import type { AssetFile, AssetSource, Manifest, SoundAsset } from './assets';
import { FrameTable, nameOf } from './frameTable';
import { page } from './page';
import { inTime } from './patience';
import { type Atlas, type Picture, type SpriteFrame, wholeFrame } from './pictures';
import { eachPart, isPrefab, type Prefab } from './prefab';

/** A loaded sound; `data` is what the audio output has made of it. */
export interface SoundClip {
  name: string;
  seconds: number;
  urls: string[];
  data?: unknown;
}

/** What each kind of resource is when it is loaded. */
export interface Assets {
  prefab: Prefab;
  spriteFrame: SpriteFrame;
  atlas: Atlas;
  sound: SoundClip;
  json: unknown;
}

export type AssetKind = keyof Assets;

interface Decoded {
  image: unknown;
  width: number;
  height: number;
}

/** Turns files into what the page's outputs need; without them nothing is drawn or heard. */
export interface Decoders {
  /** `bytes` is the file's length, where it is known. */
  picture?(url: string, bytes?: number): Promise<Decoded>;
  /** From another site, which may send anything. */
  remotePicture?(url: string): Promise<Decoded>;
  /** The same, cut out to the circle in the picture's middle. */
  roundPicture?(url: string): Promise<Decoded>;
  sound?(clip: SoundClip): Promise<unknown>;
}

/** Longer sounds are music, which lets everything else come first: it waits until nothing has come for so many ms. */
const MUSIC_SECONDS = 10;
const SILENCE = 300;

const emptyManifest: Manifest = { json: {}, picture: {}, atlas: {}, sound: {}, font: {}, prefab: {} };

/**
 * Everything that the game loads by path. What is loaded once stays for the run, but for photos: there is no end to
 * them, and each is let go when nobody holds it any more.
 */
class Resources {
  private source: AssetSource | undefined;
  private decoders: Decoders = {};
  private readonly assets = new Map<string, unknown>();
  private frames = new FrameTable(emptyManifest, () => '');
  private readonly photos = new Map<string, WeakRef<SpriteFrame>>();
  private readonly loading = new Map<string, Promise<unknown>>();
  private readonly answers = new AnswerQueue();
  /** Music is long, and nobody should have to wait for it. */
  private readonly soundAnswers = new AnswerQueue();

  /** Chooses where the files come from. */
  open(source: AssetSource, decoders: Decoders = {}): void {
    this.source = source;
    this.decoders = decoders;
    this.frames = new FrameTable(source.manifest, source.url);
  }

  get manifest(): Manifest {
    return this.source?.manifest ?? emptyManifest;
  }

  /** How many lists are being prefetched. */
  prefetching = 0;

  /** How many answers are still to come, those of other servers left out. */
  get pending(): number {
    return this.answers.length + this.soundAnswers.length;
  }

  /** The asset, when it is loaded already. */
  get<K extends AssetKind>(path: string, kind: K): Assets[K] | null {
    if (kind === 'spriteFrame') {
      const frame = this.findFrame(path);
      return frame && !frame.picture.isComing ? (frame as Assets[K]) : null;
    }
    return (this.assets.get(`${kind}:${path}`) as Assets[K] | undefined) ?? null;
  }

  /**
   * Loads by path and kind; a frame also by its atlas and name. A loaded asset is answered within the call, others
   * in the order asked, where sounds have an order of their own, and what stays away holds no other back. It is
   * answered when it has come, however long that takes: an error says that it never will.
   */
  load<K extends AssetKind>(path: string, kind: K, done: Loaded<Assets[K]>): void {
    const asset = this.get(path, kind);
    if (asset !== null) {
      done(null, asset);
      return;
    }
    const answers = kind === 'sound' ? this.soundAnswers : this.answers;
    answers.add(this.fetch(`${kind}:${path}`, () => this.make(path, kind)) as Promise<Assets[K]>, done);
  }

  /** A prefab whose pictures are still on their way: its sprites show them as they come. */
  loadBare(path: string, done: Loaded<Prefab>): void {
    this.answers.add(this.readPrefab(path), done);
  }

  /**
   * Has things ready for later, one after the other, so that what is needed now comes first. Without a page there is
   * nothing to wait for.
   */
  async prefetch(things: [path: string, kind: AssetKind][]): Promise<void> {
    if (!this.decoders.picture) return;
    this.prefetching++;
    for (const [path, kind] of things) {
      if (this.get(path, kind) === null) {
        await inTime(this.fetch(`${kind}:${path}`, () => this.make(path, kind)));
      }
    }
    this.prefetching--;
  }

  /** Loads a picture from an http(s) address; others do not wait for it. */
  loadRemotePicture(
    address: string,
    done: Loaded<SpriteFrame>,
    shape: 'remotePicture' | 'roundPicture' = 'remotePicture',
  ): void {
    const key = `${shape}:${address}`;
    const frame = this.photos.get(key)?.deref();
    if (frame) {
      done(null, frame);
      return;
    }
    const picture = async (): Promise<SpriteFrame> => {
      if (!/^https?:$/.test(new URL(address).protocol)) throw new Error('only http(s) pictures are loaded');
      const decoded = await this.decoders[shape]?.(address);
      if (!decoded) throw new Error('no pictures are loaded here');
      const { image, width, height } = decoded;
      const photo = wholeFrame(address, { url: address, width, height, scale: 1, image, isPhoto: true });
      this.photos.set(key, new WeakRef(photo));
      return photo;
    };
    new AnswerQueue().add(this.once(key, picture), done);
  }

  /** Resolves when every answer has been given. */
  async settled(): Promise<void> {
    while (this.pending > 0) await Promise.all([this.answers.settled(), this.soundAnswers.settled()]);
  }

  /** Makes an asset, and keeps it for the run. */
  private fetch<T>(key: string, make: () => Promise<T>): Promise<T> {
    return this.once(key, () =>
      make().then((asset) => {
        this.assets.set(key, asset);
        return asset;
      }),
    );
  }

  /** Has a thing made once for all who ask for it meanwhile. */
  private once<T>(key: string, make: () => Promise<T>): Promise<T> {
    const running = this.loading.get(key) as Promise<T> | undefined;
    if (running) return running;
    const promise = make();
    this.loading.set(key, promise);
    const forget = () => this.loading.delete(key);
    promise.then(forget, forget);
    return promise;
  }

  private async make(path: string, kind: AssetKind): Promise<unknown> {
    switch (kind) {
      case 'prefab':
        return this.makePrefab(path);
      case 'atlas':
        return this.makeAtlas(path);
      case 'spriteFrame':
        return this.preloadFrame(path);
      case 'sound':
        return this.makeSound(path);
      case 'json':
        return this.readJson(this.entry('json', path));
    }
  }

  /** Whether this build has a prefab of that path. */
  hasPrefab(path: string): boolean {
    return Object.hasOwn(this.manifest.prefab, path);
  }

  /** A path outside the manifest is an error, never an address. */
  private entry<K extends keyof Manifest>(kind: K, path: string): Manifest[K][string] {
    const entries = this.manifest[kind] as Record<string, Manifest[K][string]>;
    const entry = Object.hasOwn(entries, path) ? entries[path] : undefined;
    if (!entry) throw new Error(`There is no ${kind} "${path}"`);
    return entry;
  }

  private async readJson(file: AssetFile): Promise<unknown> {
    return (this.source as AssetSource).loadJson(file);
  }

  private async readPrefab(path: string): Promise<Prefab> {
    this.entry('prefab', path);
    const { default: prefab } = await (this.source as AssetSource).loadModule(path);
    if (!isPrefab(prefab)) throw new Error(`"${path}" exports no prefab`);
    return prefab;
  }

  /** A prefab is ready when the pictures that it shows are. */
  private async makePrefab(path: string): Promise<Prefab> {
    const prefab = await this.readPrefab(path);
    const pictures = new Set<Picture>();
    eachPart(prefab, ({ fields }) => this.collectPictures(fields, pictures));
    await Promise.all([...pictures].map((picture) => this.loadPicture(picture)));
    return prefab;
  }

  /** Finds the picture of every text among a prefab's settings, however deep, that names a frame. */
  private collectPictures(value: unknown, found: Set<Picture>): void {
    if (typeof value === 'string') {
      const frame = this.findFrame(value);
      if (frame) found.add(frame.picture);
    } else if (Array.isArray(value) || (value && Object.getPrototypeOf(value) === Object.prototype)) {
      for (const item of Object.values(value as object)) this.collectPictures(item, found);
    }
  }

  /**
   * The frame of a name such as "common/button_green" (atlas, frame) or "checkboard/small" (a path). It is known
   * at once; a sprite that shows it has its picture loaded.
   */
  findFrame(name: string): SpriteFrame | null {
    return this.frames.find(name);
  }

  /** Makes a frame, named as `findFrame` names it, ready to be shown. */
  async preloadFrame(name: string): Promise<SpriteFrame> {
    const frame = this.findFrame(name);
    if (!frame) throw new Error(`There is no picture "${name}"`);
    await this.loadPicture(frame.picture);
    return frame;
  }

  /** Makes a picture ready to be shown. */
  async loadPicture(picture: Picture): Promise<void> {
    if (!picture.isComing) return;
    await this.fetch(`picture:${picture.url}`, async () => {
      const loaded = await this.decoders.picture?.(picture.url, picture.bytes);
      picture.image = loaded?.image;
      picture.isComing = false;
      page.prepare(picture);
      return picture;
    });
  }

  private async makeAtlas(path: string): Promise<Atlas> {
    const atlas = this.frames.atlas(path);
    if (!atlas) throw new Error(`There is no atlas "${path}"`);
    await Promise.all(atlas.pictures.map((picture) => this.loadPicture(picture)));
    return atlas;
  }

  private async makeSound(path: string): Promise<SoundClip> {
    const { seconds, files } = this.entry('sound', path) as SoundAsset;
    const urls = files.map((file) => (this.source as AssetSource).url(file));
    const clip: SoundClip = { name: nameOf(path), seconds, urls };
    if (this.decoders.sound && seconds > MUSIC_SECONDS) await this.othersCome();
    clip.data = await this.decoders.sound?.(clip);
    return clip;
  }

  /** Resolves when nothing but sounds is on its way, and nobody goes on to ask for more. */
  private async othersCome(): Promise<void> {
    do {
      await this.answers.settled();
      await new Promise<void>((resolve) => clock.setTimeout(resolve, SILENCE));
    } while (this.answers.length > 0 || this.prefetching > 0);
  }
}

export const resources = new Resources();
