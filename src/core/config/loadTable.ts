import { attempt } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { ConfigTable } from '@/protocol/tables';
import { CustomConfigLoader } from './CustomConfigLoader';
import { LocalConfigLoader } from './LocalConfigLoader';

declare module '../event/MessageIDS' {
  interface EventPayloads {
    /** All owners of tables have taken new ones: whoever shows a price, a tile or an icon draws it anew. */
    TablesInUse: undefined;
  }
}

type Use<Table> = (content: Table, from: 'server' | 'local') => void;

/**
 * Hands out a table: the server's copy within the call, else the shipped one when it is loaded.
 * Without either the log says so, and `missing` is called.
 */
export function loadTable<Table>(table: ConfigTable, use: Use<Table>, missing?: () => void): void {
  if (useServed(table, use)) return;
  LocalConfigLoader.loadConfig<Table>(`config/${table.cfg}`).then(
    (content) => {
      // On a slow line the server's has come first.
      if (!useServed(table, use)) attempt(() => use(content, 'local'));
    },
    (error) => {
      MirvoFacade.getLogger().error(`no table ${table.cfg}: ${error}`);
      missing?.();
    },
  );
}

/** False when there is no copy of the server, or none of use. */
function useServed<Table>(table: ConfigTable, use: Use<Table>): boolean {
  const served = CustomConfigLoader.getConfigByKey<Table>(table.id);
  if (served === undefined) return false;
  try {
    use(served, 'server');
    return true;
  } catch (error) {
    // The stored copy may have been changed on the device.
    MirvoFacade.getLogger().error(`table ${table.cfg} of the server is of no use: ${error}`);
    return false;
  }
}
