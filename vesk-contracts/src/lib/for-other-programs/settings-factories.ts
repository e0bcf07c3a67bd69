/** Only the designer's host knows what it makes settings with. */
type SettingsFactory = unknown;

const factories: Record<string, Record<string, SettingsFactory>> = {};

/** Lets templates use a field. */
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
