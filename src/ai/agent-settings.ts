/** One of the AI agents that work for the account. */
export interface AgentSettings {
  /** "schedule_agent", "messages_agent" … */
  key: string;
  /** What can start it, in display order. */
  allowed_triggers: { key: string; title: string }[];
  /** What it may do, unless that is blocked. */
  allowed_actions: { key: string; title: string }[];
  user_settings: Partial<AgentUserSettings>;
}

/** How the customer wants an agent to work. */
export interface AgentUserSettings {
  /** The agent is on. */
  enabled: boolean;
  /** For every trigger. */
  global: AgentInstructions;
  triggers: Record<string, AgentTriggerSettings>;
}

export interface AgentInstructions {
  instructions: string;
  block_actions: string[];
}

export interface AgentTriggerSettings extends AgentInstructions {
  /** Null until it was first ticked or unticked. */
  enabled: boolean | null;
  /** Only of triggers that take fields. */
  input_values?: Record<string, string | number>;
}

export interface AgentActivity {
  text: string;
  created_at: string;
}
