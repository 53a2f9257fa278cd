//! like Character/Char
