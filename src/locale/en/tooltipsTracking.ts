/** Tooltips of the sheet on tracking, delivery, attachments and labels. */
export const tooltipsTracking = {
  FILE_TRACKING: {
    SENT: {
      TITLE: 'Indicates that the user has received a file.',
    },
    REVIEWED: {
      TITLE: 'Indicates that the user has reviewed the content of the Message Details for this file.',
      CONTENT: '<b><name></b> has <b>reviewed</b> the <b>Quorvel</b> of this file on <b><date></b> at <b><time></b>.',
    },
    PREVIEWED: {
      TITLE: 'Indicates that the user has previewed the file.',
      CONTENT: '<b><name></b> has <b>previewed</b> this file on <b><date></b> at <b><time></b>.',
      DISABLED: 'File preview is unavailable',
    },
    DOWNLOADED: {
      TITLE: 'Indicates that the user has downloaded the file.',
      CONTENT: '<b><name></b> has <b>downloaded</b> this file on <b><date></b> at <b><time></b>.',
    },
    SHARED: {
      TITLE: 'Indicates that the user has shared this file.',
      CONTENT: '<b><name></b> has <b>shared</b> this file on <b><date></b> at <b><time></b>.',
      DISABLED: 'File share is unavailable',
    },
    PRINTED: {
      TITLE: 'Indicates that the user has printed the file.',
      CONTENT: '<b><name></b> has <b>printed</b> this file on <b><date></b> at <b><time></b>.',
      DISABLED: 'File print is unavailable',
    },
    DELETED: {
      TITLE: 'Indicates that the user has deleted the file.',
      CONTENT: '<b><name></b> has <b>deleted</b> this file on <b><date></b> at <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'This file is no longer accessible because the message it was associated with has been recalled.',
      CONTENT: '<b><name></b> has <b>recalled</b> this file on <b><date></b> at <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Real-time Tracking is deactivated for this secure file.',
      CONTENT: 'Nobody can see what happens to this file.',
    },
    NOSHARETRACKING: {
      TITLE: 'Real-time Tracking results are not being shared for this secure file.',
      CONTENT: 'Only the sender can see what happens to this file.',
    },
    SECURE_EMAIL_DISABLED_FILE:
      'Real-time Tracking allows the sender to view who has previewed or interacted with this file. <br/><br/>Contact your administrator to enable Real-time Tracking.',
    GUEST: {
      SHARED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has shared this file.',
      },
      PRINTED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has printed this file.',
      },
      DELETED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has deleted this file.',
      },
    },
  },
  DOCUMENT_TRACKING: {
    SENT: {
      TITLE: 'Indicates that the user has received a Document for Approval.',
    },
    DECLINED: {
      TITLE: 'Indicates that the user has declined to sign the Document for Approval.',
    },
    REVIEWED: {
      TITLE: 'Indicates that the user has reviewed the content of the Message Details for this document.',
      CONTENT:
        '<b><name></b> has <b>reviewed</b> the <b>Quorvel</b> of this document on <b><date></b> at <b><time></b>.',
    },
    PREVIEWED: {
      TITLE: 'Indicates that the user has previewed the document.',
      CONTENT: '<b><name></b> has <b>previewed</b> this document on <b><date></b> at <b><time></b>.',
    },
    DOWNLOADED: {
      TITLE: 'Indicates that the user has downloaded the document.',
      CONTENT: '<b><name></b> has <b>downloaded</b> this document on <b><date></b> at <b><time></b>.',
    },
    ESIGNED: {
      TITLE: 'Indicates that the user has signed the document.',
      CONTENT: '<b><name></b> has <b>signed</b> this document on <b><date></b> at <b><time></b>.',
    },
    PRINTED: {
      TITLE: 'Indicates that the user has printed the document.',
      CONTENT: '<b><name></b> has <b>printed</b> this document on <b><date></b> at <b><time></b>.',
    },
    REMINDED: {
      TITLE: 'Indicates that the user has been reminded about this document.',
      CONTENT: '<b><name></b> has been <b>reminded</b> about this document on <b><date></b> at <b><time></b>.',
    },
    DELETED: {
      TITLE: 'Indicates that the user has deleted the document.',
      CONTENT: '<b><name></b> has <b>deleted</b> this document on <b><date></b> at <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'This document is no longer accessible because the message it was associated with has been recalled.',
      CONTENT: '<b><name></b> <b>recalled</b> this document on <b><date></b> at <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Real-time Tracking is deactivated for this document.',
      CONTENT: 'Nobody can see what happens to this document.',
    },
    NOSHARETRACKING: {
      TITLE: 'Real-time Tracking results are not being shared for this document.',
      CONTENT: 'Only the sender can see what happens to this document.',
    },
    DISABLEDTRACKINGS: {
      ESIGNATURE_VIEWER: 'This recipient is not a required signatory.',
      ESIGNATURE_DEADLINE_PASSED: 'Document deadline has passed.',
      ESIGNATURE_DECLINED: 'has declined the document.',
      ESIGNATURE_SIGNED: 'This user has already signed the document.',
    },
    SECURE_EMAIL_DISABLED_DOCUMENT:
      'Real-time Tracking allows the sender to view who has previewed or interacted with this document. <br/><br/>Contact your administrator to enable Real-time Tracking.',
    UNSIGNED: {
      MESSAGE: ' has not signed your document yet. Would you like to send a reminder?',
      RESEND: 'Send reminder',
      RESEND_ALL: 'Send reminder to all unsigned',
      UNABLE_FOR_REMINDER: ' is not required to sign this document.',
      UNABLE_FOR_REMINDER_DEADLINE: 'Approval deadline has passed. You can no longer send a reminder.',
    },
    GUEST: {
      PRINTED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has printed the document.',
      },
      DELETED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has deleted the document.',
      },
    },
  },
  TRACKING: {
    SENT: {
      TITLE: 'Indicates that the user has received a new message.',
    },
    REVIEWED: {
      TITLE: 'Indicates that the user has reviewed the content of the Message Details.',
      CONTENT:
        '<b><name></b> has <b>reviewed</b> the <b>Quorvel</b> of this secure message on <b><date></b> at <b><time></b>.',
    },
    RETRIEVED: {
      TITLE: 'Indicates that the user has retrieved (decrypted) the secure message.',
      CONTENT: '<b><name></b> has <b>retrieved</b> this secure message on <b><date></b> at <b><time></b>.',
    },
    REPLIED: {
      TITLE: 'Indicates that the user has replied to the secure message.',
      CONTENT: '<b><name></b> <b>replied</b> to this secure message on <b><date></b> at <b><time></b>.',
    },
    FORWARD: {
      TITLE: 'Indicates that the user has forwarded the secure message.',
      CONTENT: '<b><name></b> has <b>forwarded</b> this secure message on <b><date></b> at <b><time></b>.',
    },
    PRINTED: {
      TITLE: 'Indicates that the user has printed the secure message.',
      CONTENT: '<b><name></b> has <b>printed</b> this secure message on <b><date></b> at <b><time></b>.',
    },
    DELETED: {
      TITLE: 'Indicates that the user has deleted the secure message.',
      CONTENT: '<b><name></b> has <b>deleted</b> this secure message on <b><date></b> at <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'This secure message has been recalled.',
      CONTENT: '<b><name></b> has <b>recalled</b> this secure message on <b><date></b> at <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Real-time Tracking is deactivated for this secure message.',
      CONTENT: 'Nobody can see what happens to this message.',
    },
    NOSHARETRACKING: {
      TITLE: 'Real-time Tracking results are not being shared for this secure message.',
      CONTENT: 'Only the sender can see what happens to this message.',
    },
    UNSECURE_EMAIL_DISABLED: {
      TITLE: 'Basic Message',
      CONTENT: 'Real-time Tracking is available for secure messages only.',
    },
    SECURE_EMAIL_DISABLED:
      'Real-time Tracking allows the sender to view who has read or interacted with this message. <br/><br/>Contact your administrator to enable Real-time Tracking.',
    SECURE_EMAIL_DISABLED_FILE:
      'Real-time Tracking allows the sender to view who has previewed or interacted with this file. <br/><br/>Contact your administrator to enable Real-time Tracking.',
    UNVIEW: {
      MESSAGE: ' has not viewed your message yet. Would you like to resend a notification?',
      RESEND: 'Yes, resend notification',
      RESEND_ALL: 'Renotify all unread',
    },
    GUEST: {
      REPLIED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has replied to this message.',
      },
      FORWARD: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has forwarded this message.',
      },
      PRINTED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has printed this message.',
      },
      DELETED: {
        TITLE: 'User Group Restriction',
        CONTENT: 'Your user group is restricted from seeing who has deleted this message.',
      },
    },
  },
  ATTACHMENTS: {
    LIMIT: {
      TITLE: 'Secure Large Files',
      CONTENT:
        'To add large files, drag and drop them into the section above, or click it and select them. The recipients can preview the files or download them.',
    },
    VIEW: {
      TITLE: 'Secure Large Files',
      CONTENT: 'The secure files of this message are listed above. You can preview them or download them.',
    },
    SECURE_EMAIL_DISABLED: {
      TITLE: 'Secure Files is currently disabled',
      CONTENT:
        'The current attachment size limit is {size}. <br/><br/>Secure Files allows the sender to send files with any message. <br/><br/>Contact your administrator to enable Secure Files.',
    },
  },
  LABELS: {
    VIEW: {
      TITLE: 'Labels',
      CONTENT: 'Labels help you find this message again. Only you can see them.',
    },
    DISABLED: {
      TITLE: 'Labels is disabled',
      CONTENT: 'Labels help you find your messages again.<br/><br/>Contact your administrator to enable Labels.',
    },
  },
  MSG_ID: {
    TITLE: 'Tracking #',
    CONTENT:
      'Every secure message has a unique identifier (Tracking # or GUID). Click it to copy the details for the support team.',
  },
  TRACKING_METHOD: {
    TITLE: 'Method',
    CONTENT: 'Shows whether this message was sent as a secure message or as a basic email.',
  },
  TRACKING_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'This message is <b>Active</b>',
      CONTENT:
        'A message can have one of five distinct states.<br/><br/><b>Active</b>: The message can be opened.<br/><br/><b>Draft</b>: The message has not been sent yet.<br/><br/><b>Expired</b>: The message can no longer be opened by its <b>recipients</b>.<br/><br/><b>Recalled</b>: The sender has taken the message back. Nobody can open it.<br/><br/><b>Shredded</b>: The message has been deleted for good.',
    },
    STATUS_DRAFT: {
      TITLE: 'This message is a <b>Draft</b>',
      CONTENT:
        'A message can have one of five distinct states.<br/><br/><b>Active</b>: The message can be opened.<br/><br/><b>Draft</b>: The message has not been sent yet.<br/><br/><b>Expired</b>: The message can no longer be opened by its <b>recipients</b>.<br/><br/><b>Recalled</b>: The sender has taken the message back. Nobody can open it.<br/><br/><b>Shredded</b>: The message has been deleted for good.',
    },
    STATUS_EXPIRED: {
      TITLE: 'This message has <b>Expired</b>',
      CONTENT:
        'A message can have one of five distinct states.<br/><br/><b>Active</b>: The message can be opened.<br/><br/><b>Draft</b>: The message has not been sent yet.<br/><br/><b>Expired</b>: The message can no longer be opened by its <b>recipients</b>.<br/><br/><b>Recalled</b>: The sender has taken the message back. Nobody can open it.<br/><br/><b>Shredded</b>: The message has been deleted for good.',
    },
    STATUS_RECALLED: {
      TITLE: 'This message has been <b>Recalled</b>',
      CONTENT:
        'A message can have one of five distinct states.<br/><br/><b>Active</b>: The message can be opened.<br/><br/><b>Draft</b>: The message has not been sent yet.<br/><br/><b>Expired</b>: The message can no longer be opened by its <b>recipients</b>.<br/><br/><b>Recalled</b>: The sender has taken the message back. Nobody can open it.<br/><br/><b>Shredded</b>: The message has been deleted for good.',
    },
    STATUS_SHREDDED: {
      TITLE: 'This message has been <b>Shredded</b>',
      CONTENT:
        'A message can have one of five distinct states.<br/><br/><b>Active</b>: The message can be opened.<br/><br/><b>Draft</b>: The message has not been sent yet.<br/><br/><b>Expired</b>: The message can no longer be opened by its <b>recipients</b>.<br/><br/><b>Recalled</b>: The sender has taken the message back. Nobody can open it.<br/><br/><b>Shredded</b>: The message has been deleted for good.',
    },
  },
  TRACKING_SENT: {
    TITLE: 'Message Sent date',
    CONTENT: 'The date and time at which this message was sent.',
  },
  TRACKING_SENDER: {
    TITLE: 'Message sender',
    CONTENT: 'The person who sent this message.',
  },
  TRACKING_ARCHIVE: {
    TITLE: 'Message Archived date',
    CONTENT: 'If active, this message was archived on the date shown. If N/A, it has not been archived.',
  },
  MESSAGE_RETENTION: {
    TITLE: 'Retention period',
    CONTENT:
      'If active, this message is kept until the date shown and then deleted for good.<br/><br/>If N/A, it is kept without a time limit.',
  },
  MESSAGE_FREEZE: {
    TITLE: 'Message Freeze date',
    CONTENT: 'If active, this message can be neither replied to nor forwarded after the date shown.',
  },
  MESSAGE_EXPIRY: {
    TITLE: 'Message Expiry date',
    CONTENT:
      'If active, the sender has set this message to expire on the date shown. After this time, all message content, files and Documents for Approval will be unavailable.<br/><br/>If N/A, there is no expiration date on this message.',
  },
  CAMPAIGN_MESSAGE_EXPIRY: {
    TITLE: 'Campaign set Expiry date',
    CONTENT:
      'If active, the sender of the campaign has set this campaign to expire on the date shown. After this time, all message content, files and Documents for Approval will be unavailable.<br><br>If N/A, there is no expiration date on this campaign.',
  },
  FILE_METHOD: {
    TITLE: 'Method',
    CONTENT: 'Shows how this file was sent.',
  },
  FILE_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'This file is <b>Active</b>',
      CONTENT:
        'A file can have one of four distinct states.<br/><br/><b>Active</b>: The file can be opened.<br/><br/><b>Deleted</b>: The file has been deleted by its owner.<br/><br/><b>Expired</b>: The file can no longer be opened by its recipients.<br/><br/><b>Shredded</b>: The file has been deleted for good.',
    },
    STATUS_DRAFT: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_EXPIRED: {
      TITLE: 'This file has <b>Expired</b>',
      CONTENT:
        'A file can have one of four distinct states.<br/><br/><b>Active</b>: The file can be opened.<br/><br/><b>Deleted</b>: The file has been deleted by its owner.<br/><br/><b>Expired</b>: The file can no longer be opened by its recipients.<br/><br/><b>Shredded</b>: The file has been deleted for good.',
    },
    STATUS_RECALLED: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_DELETED: {
      TITLE: 'This file has been <b>Deleted</b>',
      CONTENT:
        'A file can have one of four distinct states.<br/><br/><b>Active</b>: The file can be opened.<br/><br/><b>Deleted</b>: The file has been deleted by its owner.<br/><br/><b>Expired</b>: The file can no longer be opened by its recipients.<br/><br/><b>Shredded</b>: The file has been deleted for good.',
    },
    STATUS_SHREDDED: {
      TITLE: 'This file has been <b>Shredded</b>',
      CONTENT:
        'A file can have one of four distinct states.<br/><br/><b>Active</b>: The file can be opened.<br/><br/><b>Deleted</b>: The file has been deleted by its owner.<br/><br/><b>Expired</b>: The file can no longer be opened by its recipients.<br/><br/><b>Shredded</b>: The file has been deleted for good.',
    },
  },
  FILE_DATE: {
    TITLE: 'File upload date',
    CONTENT: 'The date and time at which this file was uploaded.',
  },
  FILE_BY: {
    TITLE: 'File uploaded by',
    CONTENT: 'The person who uploaded this file.',
  },
  FILE_FORMAT: {
    TITLE: 'File format',
    CONTENT: 'The type of this file, such as PDF.',
  },
  FILE_SIZE: {
    TITLE: 'File Size',
    CONTENT: 'The size of this file.',
  },
  FILE_ARCHIVE: {
    TITLE: 'File archived date',
    CONTENT: 'If active, this file was archived on the date shown.<br/><br/>If N/A, it has not been archived.',
  },
  FILE_GUID: {
    TITLE: 'Tracking #',
    CONTENT:
      'Every secure file has a unique identifier (Tracking # or GUID). Click it to copy the details for the support team.',
  },
  DOCUMENT_METHOD: {
    TITLE: 'Method',
    CONTENT: 'Shows how this document was sent.',
  },
  DOCUMENT_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'This document is <b>Active</b>',
      CONTENT:
        'A document can have one of three distinct states.<br/><br/><b>Active</b>: The document can be opened.<br/><br/><b>Deleted</b>: The document has been deleted by its owner.<br/><br/><b>Shredded</b>: The document has been deleted for good.',
    },
    STATUS_DRAFT: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_EXPIRED: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_RECALLED: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_DELETED: {
      TITLE: 'This document is a <b>Deleted</b>',
      CONTENT:
        'A document can have one of three distinct states.<br/><br/><b>Active</b>: The document can be opened.<br/><br/><b>Deleted</b>: The document has been deleted by its owner.<br/><br/><b>Shredded</b>: The document has been deleted for good.',
    },
    STATUS_SHREDDED: {
      TITLE: 'This document has been <b>Shredded</b>',
      CONTENT:
        'A document can have one of three distinct states.<br/><br/><b>Active</b>: The document can be opened.<br/><br/><b>Deleted</b>: The document has been deleted by its owner.<br/><br/><b>Shredded</b>: The document has been deleted for good.',
    },
  },
  DOCUMENT_DATE: {
    TITLE: 'Document upload date',
    CONTENT: 'The date and time at which this document was uploaded.',
  },
  DOCUMENT_BY: {
    TITLE: 'Document uploaded by',
    CONTENT: 'The person who uploaded this document.',
  },
  DOCUMENT_FORMAT: {
    TITLE: 'Document format',
    CONTENT: 'The type of this document, such as PDF.',
  },
  DOCUMENT_DEADLINE: {
    TITLE: 'Deadline approval date',
    CONTENT:
      'The date by which this document must be signed. After this date, it can no longer be signed.<br/><br/>If N/A, there is no deadline.',
  },
  DOCUMENT_ARCHIVE: {
    TITLE: 'Document archived date',
    CONTENT: 'If active, this document was archived on the date shown.<br/><br/>If N/A, it has not been archived.',
  },
  DOCUMENT_GUID: {
    TITLE: 'Tracking #',
    CONTENT:
      'Every secure document has a unique identifier (Tracking # or GUID). Click it to copy the details for the support team.',
  },
};
