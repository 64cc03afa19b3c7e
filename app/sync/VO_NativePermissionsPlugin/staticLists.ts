// Both are known by texts, not by numbers.

export const iOSNotificationTypes = { alert: 'alert', sound: 'sound', badge: 'badge' } as const;

export const iOSNotificationAuthorizationStatus = {
  notRequested: 'NOT_REQUESTED',
  deniedAlways: 'DENIED_ALWAYS',
  granted: 'GRANTED',
  provisional: 'PROVISIONAL',
  ephemeral: 'EPHEMERAL',
} as const;
