//! like UI/Default
