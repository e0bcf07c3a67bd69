/** The type is known only to the program that registers the factories. */
type SettingsFactory = unknown;

const factories: Record<string, Record<string, SettingsFactory>> = {};

/** Makes a field available to templates. */
export function registerSettingsFactory(
  entityName: string,
  fieldName: string,
  settingsFactory: SettingsFactory,
): void {
  (factories[entityName] ??= {})[fieldName] = settingsFactory;
}

export function getSettingsFactories(): typeof factories {
  return factories;
}

export function getEntityKeys(): string[] {
  return Object.keys(factories);
}

export function getFieldKeys(entityKey: string): string[] | undefined {
  return factories[entityKey] && Object.keys(factories[entityKey]);
}

export function getRegisteredSettingsFactory(entityKey: string, fieldKey: string): SettingsFactory {
  return factories[entityKey]?.[fieldKey];
}
