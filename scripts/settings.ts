import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import type { Clients } from '../backend/http.ts';
import { DEFAULT_SETTINGS, type Settings } from '../src/core/environment/settings.ts';

const FILE = process.env.VESK_SETTINGS_FILE ?? 'settings.json';

/** Secrets of the local back end and its object storage. Each is drawn once, with this many bytes. */
const LOCAL_SECRETS = {
  client_id_login: 8,
  client_secret_login: 16,
  client_id_signup: 8,
  client_secret_signup: 16,
  guest_password: 12,
  aws_access_key_id: 10,
  aws_secret_access_key: 20,
} satisfies Partial<Record<keyof Settings, number>>;

/** The settings of this deployment. Environment variables win over the settings file. */
export function readSettings(): Settings {
  const settings = { ...DEFAULT_SETTINGS, ...fromFile(), ...fromVariables() };
  return settings.api_url ? settings : { ...settings, ...localSecrets(settings) };
}

/** The client ids and secrets by which the local back end knows an application that was built with these settings. */
export function clientsOf(settings: Settings): Clients {
  return {
    password: { client_id: settings.client_id_login, client_secret: settings.client_secret_login },
    client_credentials: {
      client_id: settings.client_id_signup,
      client_secret: settings.client_secret_signup,
    },
    uploads: { accessKeyId: settings.aws_access_key_id, secretAccessKey: settings.aws_secret_access_key },
  };
}

function fromFile(): Partial<Settings> {
  if (!existsSync(FILE)) return {};
  let values: Record<string, unknown>;
  try {
    values = JSON.parse(readFileSync(FILE, 'utf8')) as Record<string, unknown>;
  } catch (error) {
    throw new Error(`${FILE} can't be read: ${(error as Error).message}`);
  }
  for (const [name, value] of Object.entries(values)) {
    const expected = typeof DEFAULT_SETTINGS[name as keyof Settings];
    if (expected === 'undefined') throw new Error(`${FILE}: there is no setting "${name}"`);
    if (expected !== typeof value) throw new Error(`${FILE}: "${name}" must be a ${expected}`);
  }
  return values;
}

function fromVariables(): Partial<Settings> {
  return Object.fromEntries(
    Object.entries(DEFAULT_SETTINGS).flatMap(([name, value]) => {
      const text = process.env[`VESK_${name.toUpperCase()}`];
      if (text === undefined) return [];
      return [[name, typeof value === 'boolean' ? text === 'true' : text]];
    }),
  );
}

function localSecrets(settings: Settings): Partial<Settings> {
  const missing = Object.entries(LOCAL_SECRETS).filter(([name]) => !settings[name as keyof Settings]);
  if (!missing.length) return {};
  const drawn = Object.fromEntries(
    missing.map(([name, bytes]) => [name, randomBytes(bytes).toString('hex')]),
  );
  writeFileSync(FILE, `${JSON.stringify({ ...fromFile(), ...drawn }, null, 2)}\n`, { mode: 0o600 });
  return drawn;
}
